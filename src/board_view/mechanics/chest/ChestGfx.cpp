/*
 * Draws a chest by its level and puts pictures of its rewards into slots of the armature.
 * updateCurrentFrame builds the resting look, glowStart begins the opening, and explode plays the
 * opening or the loss of a level. `_isGlowing` links the last two and keeps beginCreate from
 * covering the glow with the resting look.
 */
#include "board_view/mechanics/chest/ChestGfx.h"

#include <fmt/format.h>

#include <algorithm>

#include "board_view/mechanics/chest/RewardLook.h"
#include "match3/board/ChestData.h"
#include "match3/board/GameStone.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"

namespace game::board_view {

namespace {

constexpr std::string_view REWARD_SLOTS[] = {"13", "14", "15"};
/// The highest level of a chest that has pictures.
constexpr int HIGHEST_CHEST = 5;

/// The slots stand in a row for three rewards; fewer rewards are moved to the middle.
float toMiddle(size_t total) {
    // Three rewards give 0, two give 17 and one gives 34. The subtraction is unsigned, so callers
    // must limit `total` to the number of slots.
    constexpr float SLOT_DISTANCE = 34;
    return static_cast<float>(std::size(REWARD_SLOTS) - total) * SLOT_DISTANCE / 2;
}

}  // namespace

void ChestGfx::setStone(const match3::GameStone& stone) {
    _chestData = stone.chestData;
}

void ChestGfx::beginCreate() {
    if (!_armatureObj) {
        updateArmatureObj("chest", false);
    }
    if (!_isGlowing) {
        updateCurrentFrame();
    }
}

void ChestGfx::destroy() {
    tween::Tweens::killTweensOf(this);
    // The rewards leave the slots while the armature that holds them still exists.
    removeFromSlot();
    ArmatureGfx::destroy();
}

StoneSubLayer ChestGfx::defaultLayer() const {
    return _chestData && level() == _chestData->levelCount ? StoneSubLayer::Middle : _defaultLayer;
}

Ref<BaseStoneGfx> ChestGfx::clone() const {
    const auto copy = make<ChestGfx>();
    copy->_chestData = _chestData;
    return applyBaseCloneParams(copy);
}

// The name ends in the number of rewards shown, at least 1. Level 7 with two rewards gives
// "chestLvl5_2", and level 2 with none gives "chestLvl2_1".
std::string ChestGfx::animationName(std::string_view stem, int level) const {
    return fmt::format("{}{}_{}", stem, std::clamp(level, 1, HIGHEST_CHEST), std::max<size_t>(_animations.size(), 1));
}

void ChestGfx::updateCurrentFrame() {
    // Comes first, because animationName counts the rewards that this puts into the slots.
    createChestRewards();
    _armatureObj.show(animationName("chestLvl", level()));
}

/// Puts the rewards into the chest's slots, the larger the fewer they are.
void ChestGfx::createChestRewards() {
    constexpr float SCALES[] = {1.05F, 0.9F, 0.75F};
    removeFromSlot();
    if (!_chestData || !_chestData->drop) {
        return;
    }
    // An empty drop gives 0, but then the loop doesn't run and SCALES isn't read at -1.
    const size_t count = std::min(_chestData->drop->size(), std::size(REWARD_SLOTS));
    for (const auto& [item, stone] : *_chestData->drop) {
        if (_animations.size() == count) {
            break;
        }
        const RewardLook look = RewardLook::of(*stone);
        // Until emplace_back adds the reward, the size is the index of the next free slot.
        display::Sprite& slot = *_armatureObj.slot(REWARD_SLOTS[_animations.size()]);
        ArmaturePoolObject& reward = _animations.emplace_back(look.gfxName, slot);
        reward.play(look.animationName);
        reward.display().setScale(SCALES[count - 1]);
        reward.display().setX(toMiddle(count));
    }
}

Point ChestGfx::placeOfReward(size_t index, size_t total) {
    const size_t last = std::size(REWARD_SLOTS) - 1;
    // Rewards beyond the last slot share it: index 4 of 5 uses slot "15" without a shift. The
    // shift matches that of createChestRewards, so the place is where the picture stands.
    const display::Sprite& slot = *_armatureObj.slot(REWARD_SLOTS[std::min(index, last)]);
    return globalToLocal(slot.localToGlobal({toMiddle(std::min(total, last + 1)), 0}));
}

void ChestGfx::glowStart() {
    // The flag is set only if there is an armature, and a second call ends here.
    if (!_armatureObj || std::exchange(_isGlowing, true)) {
        return;
    }
    // A call left over from explode would replace the unlocking with the resting look.
    tween::Delayed::killCallsTo(this, &ChestGfx::updateCurrentFrame);
    _armatureObj.play("chestUnlock");
    _armatureObj.onComplete({this, &ChestGfx::glow});
}

void ChestGfx::explode() {
    constexpr float EARLIER = 0.05F;
    /// Seconds after the start of the opening at which the flying rewards replace those in the chest.
    constexpr float REWARDS_LEAVE = 0.4F;
    if (!_armatureObj) {
        return;
    }
    tween::Delayed::killCallsTo(this, &ChestGfx::updateCurrentFrame);
    // Otherwise the end of the next animation would start the glow again.
    _armatureObj.onComplete({});
    const bool opens = std::exchange(_isGlowing, false);
    if (opens) {
        tween::Delayed::call(REWARDS_LEAVE, this, &ChestGfx::removeFromSlot);
    }
    if (_chestData && _chestData->destroyed) {
        // A chest that is used up has no resting look to return to, so no update is scheduled.
        _explodeDuration = _armatureObj.play("chestUsedUp") - EARLIER;
        return;
    }
    // A glowing chest plays level 1 whatever its level is; others play at least level 2. The name
    // is made while the rewards are still in their slots, so its count is right.
    _explodeDuration = _armatureObj.play(animationName("chestDestroyLvl", opens ? 1 : std::max(level(), 2))) - EARLIER;
    // The resting look appears 0.05 seconds before the animation would end.
    tween::Delayed::call(_explodeDuration, this, &ChestGfx::updateCurrentFrame);
}

}  // namespace game::board_view
