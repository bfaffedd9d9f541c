#include "board_view/gfx/StoneBlockerGfx.h"

#include <fmt/format.h>

#include "display/tree/Scenery.h"
#include "match3/board/GameStone.h"

namespace game::board_view {

using match3::GameStone;

std::span<const StoneBlockerGfx::Kind> StoneBlockerGfx::kinds() {
    static constexpr Kind KINDS[] = {
        {&GameStone::sandLevel, "sandLvl", true},
        {&GameStone::netLevel, "netLvl", false},
        {&GameStone::inkElementLevel, "inkElementLvl", true},
        {&GameStone::amberLevel, "iceCubeLvl", false},
    };
    return KINDS;
}

void StoneBlockerGfx::construct() {
    touchable = false;
    if (_kind.isMoving) {
        display::Scenery::current->juggler.add(this);
    }
}

void StoneBlockerGfx::dispose() {
    leaveJuggler();
    _armature.returnToPool();
    Sprite::dispose();
}

bool StoneBlockerGfx::update() {
    const int level = _stone.*_kind.level;
    if (level == _level) {
        return level > 0;
    }
    _level = level;
    if (level < 1) {
        return false;
    }
    if (!_armature) {
        _armature = ArmaturePoolObject(_kind.figure, *this);
    }
    const std::string animation = fmt::format("{}{}", _kind.figure, level);
    if (_kind.isMoving) {
        _armature.play(animation);
    } else {
        _armature.show(animation);
    }
    return true;
}

}  // namespace game::board_view
