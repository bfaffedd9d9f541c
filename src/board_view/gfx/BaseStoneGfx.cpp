#include "board_view/gfx/BaseStoneGfx.h"

#include "services/sound/SoundManager.h"

namespace game::board_view {

void BaseStoneGfx::dispose() {
    destroy();
    Sprite::dispose();
}

void BaseStoneGfx::playSound(std::string_view id) const {
    if (_sounds) {
        _sounds->playSound(std::string(id));
    }
}

}  // namespace game::board_view
