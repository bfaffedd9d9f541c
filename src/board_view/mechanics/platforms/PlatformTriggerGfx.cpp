/*
 * Draws a button or lever that sets off a platform, with a counter text on its armature.
 * setStone() picks the kind and the idle clip, beginCreate() hangs the text in, and explode()
 * plays the clip that fits the trigger's state.
 */
#include "board_view/mechanics/platforms/PlatformTriggerGfx.h"

#include <fmt/format.h>

#include "board_view/graphics/createCounterText.h"
#include "match3/board/GameStone.h"
#include "match3/board/PlatformTriggerData.h"

namespace game::board_view {

using match3::StoneType;

void PlatformTriggerGfx::construct() {
    _textFied = createCounterText(22, 0xFBB775, 0x4A1F08);
}

void PlatformTriggerGfx::dispose() {
    ArmatureGfx::dispose();
    _textFied->dispose();
}

std::string PlatformTriggerGfx::nameOf(std::string_view deed) const {
    // Without data or an active type, or with a type that isn't regular, the name ends in that of
    // RANDOM. A used-up button plays "platformBtn_destroy_" plus that name.
    const StoneType* const asked = _data && _data->activeType ? _data->activeType->stoneType : StoneType::RANDOM;
    return fmt::format("platform{}_{}{}", _isLever ? "Lever" : "Btn", deed,
                       (asked->regular ? asked : StoneType::RANDOM)->name);
}

void PlatformTriggerGfx::setStone(const match3::GameStone& stone) {
    _isLever = stone.countsAs() == StoneType::PLATFORM_LEVER;
    _data = stone.platformTrigger;
    // nameOf() reads the two fields set above, so this has to come last.
    setGfx(stone.countsAs()->name, true, nameOf(""));
}

void PlatformTriggerGfx::beginCreate() {
    ArmatureGfx::beginCreate();
    _armatureObj.slot("1")->addChild(_textFied);
    showCount();
}

void PlatformTriggerGfx::showCount() {
    _textFied->setText(level() > 0 ? std::to_string(level()) : "");
}

Ref<BaseStoneGfx> PlatformTriggerGfx::clone() const {
    const auto copy = make<PlatformTriggerGfx>();
    copy->_isLever = _isLever;
    copy->_data = _data;
    return applyBaseCloneParams(copy);
}

void PlatformTriggerGfx::explode() {
    constexpr float LEVER_SECONDS = 0.5F;
    constexpr float CUT_SHORT = 0.05F;
    // Without an armature there is nothing to play, and _explodeDuration keeps its value.
    if (!_armatureObj) {
        return;
    }
    const bool isUsedUp = _data && _data->destroyed;
    const bool recharges = _data && _data->recharge;
    // Recharging takes precedence over being used up.
    const float seconds = _armatureObj.play(nameOf(recharges ? "recharge_" : isUsedUp ? "destroy_" : "explode_"));
    // A used-up trigger gets an empty delegate, so explodeComplete() doesn't follow its last clip.
    _armatureObj.onComplete(isUsedUp ? Delegate<void()>()
                                     : Delegate<void()>(this, &PlatformTriggerGfx::explodeComplete));
    // A lever counts as done after 0.5 seconds whatever its clip's length; a button's clip of 1
    // second gives 0.95.
    _explodeDuration = _isLever ? LEVER_SECONDS : seconds - CUT_SHORT;
}

}  // namespace game::board_view
