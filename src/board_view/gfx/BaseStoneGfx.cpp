/*
 * Shared behaviour of the stone views: disposal returns a view's armatures before the sprite goes,
 * and sounds play only after init().
 */
#include "board_view/gfx/BaseStoneGfx.h"

#include <algorithm>

#include "match3/explosions/FlyToPanelData.h"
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

bool BaseStoneGfx::isFlyStone(std::span<const match3::FlyToPanelData> flyEffects, std::string_view requirementType) {
    // An empty list gives false, and a flight without a requirement is skipped even if its type
    // matches.
    return std::ranges::any_of(flyEffects, [&](const match3::FlyToPanelData& flight) {
        return flight.requirement && flight.requirementType == requirementType;
    });
}

}  // namespace game::board_view
