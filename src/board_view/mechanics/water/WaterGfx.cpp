/*
 * Shows water by its level, and remembers in _builtLevel what was built last, to tell a rise from
 * a mere rebuild.
 */
#include "board_view/mechanics/water/WaterGfx.h"

#include "match3/board/StoneType.h"

namespace game::board_view {

WaterGfx::WaterGfx() : ArmatureMultilevelGfx(*MultilevelLook::of(match3::StoneType::WATER)) {}

void WaterGfx::beginCreate() {
    ArmatureMultilevelGfx::beginCreate();
    const int before = std::exchange(_builtLevel, level());
    // A first build at level 1 wells up, as does a step from 1 to 2. A first build at level 2
    // doesn't.
    if (!silentCreate && level() == before + 1) {
        playOnce("waterCreate");
    }
}

Ref<BaseStoneGfx> WaterGfx::clone() const {
    const auto copy = make<WaterGfx>();
    copy->silentCreate = true;
    return applyBaseCloneParams(copy);
}

float WaterGfx::playEffect(std::string_view /*nameEffect*/) {
    // Any other animation is left to finish, and 0 is returned.
    return _armatureObj && _armatureObj.animationName().starts_with("waterIdle") ? playOnce("waterIdleActive") : 0;
}

float WaterGfx::playOnce(std::string_view shallowName) {
    _armatureObj.onComplete({this, &WaterGfx::updateCurrentFrame});
    return _armatureObj.play(std::string(shallowName) + (level() > 1 ? "Lvl2" : ""));
}

void WaterGfx::explode() {
    ArmatureMultilevelGfx::explode();
    // After a hit at level 2 the record is 1, so a rebuild at 1 stays calm and a new rise to 2
    // wells up.
    _builtLevel = level() - 1;
    playSound("water");
}

}  // namespace game::board_view
