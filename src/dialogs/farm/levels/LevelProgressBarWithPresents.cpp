/*
 * Draws experience as a share of what the next level needs, and ticks the presents reached on the
 * way. setLevel() sets the bar, the number and the markers at once. setReward() does the same for
 * the final state, then lets a tween redraw the bar and its text through setTweenProgress(). Both
 * rest on _progressWidth, which is measured when the template changes.
 */
#include "dialogs/farm/levels/LevelProgressBarWithPresents.h"

#include <fmt/format.h>

#include <algorithm>

#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "platform/tween/Tween.h"

namespace game::dialogs {

using farm::FarmLevelDO;

const ClassInfo& LevelProgressBarWithPresents::info() {
    using Self = LevelProgressBarWithPresents;
    static const ClassInfo info = ClassInfo::of<Self, UIElement>("dialogs.LevelProgressBarWithPresents")
                                      .bind(&Self::_tfLevel, "tfLevel")
                                      .bind(&Self::_tfProgress, "tfProgressCount.tfProgressCount")
                                      .bind(&Self::_progressBar, "LevelProgress.ProgressBarGreen")
                                      .bind(&Self::_iconExp, "IconExpBig");
    return info;
}

void LevelProgressBarWithPresents::onTemplateChanged() {
    // The full width has to be read before setCurrentLevel() resizes the bar, or later widths
    // would be shares of an already shortened one.
    _progressWidth = _progressBar->width();
    setCurrentLevel();
}

void LevelProgressBarWithPresents::setCurrentLevel() {
    const farm::FarmUser& user = farm::FarmUser::instance();
    setLevel(user.xp(), user.nextLevelDO());
}

void LevelProgressBarWithPresents::setLevel(int xp, const FarmLevelDO& level) {
    setProgress(xp, level);
    // The record is that of the level ahead, so on the way to level 8 the number shown is 7.
    _tfLevel->setText(std::to_string(level.level - 1));
    updateGifts(xp, level);
}

void LevelProgressBarWithPresents::setReward(const Ref<farm::FarmLevelRewardData>& reward) {
    using Self = LevelProgressBarWithPresents;
    // Stored first, because setTweenProgress() reads it on every step.
    _reward = reward;
    tween::to(this, 0.6, {{tween::property<&Self::tweenProgress, &Self::setTweenProgress>, 1}})
        .onComplete(this, [this] { dispatchEventWith(display::Event::COMPLETE); });
    // Number and markers take their final state at once. The call after it puts the bar back to
    // xpFrom, so that the full bar isn't seen before the tween begins.
    setLevel(reward->xpTo, reward->level);
    setTweenProgress(0);
}

// With xpFrom 100 and xpTo 300, a share of 0.5 shows 200.
void LevelProgressBarWithPresents::setTweenProgress(double share) {
    setProgress(_reward->xpFrom + (_reward->xpTo - _reward->xpFrom) * share, _reward->level);
}

void LevelProgressBarWithPresents::setProgress(double xp, const FarmLevelDO& nextLevel) {
    constexpr double END_CAPS_WIDTH = 34;
    // Compares addresses, not values: the level must be the configuration's own record, since a
    // copy of the highest level wouldn't be recognised.
    const bool isHighest = &nextLevel == &farm::FarmGameConfig::instance().farmLevels.maxLevel();
    // The highest level, or one that needs no experience, shows a full bar, which also avoids
    // dividing by zero.
    const double progress = isHighest || nextLevel.xp <= 0 ? 1 : std::clamp(xp / nextLevel.xp, 0.0, 1.0);
    _tfProgress->setText(isHighest ? "" : fmt::format("{} / {}", toInt(xp), nextLevel.xp));
    // The end caps keep their width even at zero. With a full width of 334, half the progress
    // gives 0.5 * 300 + 34 = 184.
    _progressBar->setWidth(static_cast<float>(progress * (_progressWidth - END_CAPS_WIDTH) + END_CAPS_WIDTH));
}

void LevelProgressBarWithPresents::updateGifts(int curExp, const FarmLevelDO& nextLvl) const {
    const size_t reached = farm::FarmLevelDOManager::getRewardsBetween(nextLvl, 0, curExp).size();
    // The last present stands at the end and isn't ticked. With two, the other takes the middle
    // marker; with three, the others take markers 1 and 3, so one reached present ticks 1 and
    // leaves 3 open.
    const size_t presents = nextLvl.rewards.size();
    // The markers stand at a third, a half and two thirds of the bar, and at its end.
    toggleReward(1, presents > 2, reached >= 1);
    toggleReward(2, presents == 2, reached >= 1);
    toggleReward(3, presents > 2, reached >= 2);
    toggleReward(4, true, false);
}

void LevelProgressBarWithPresents::toggleReward(int marker, bool isShown, bool isReached) const {
    setVisibleIfPresent(getElement(fmt::format("GiftLevel_{}", marker)), isShown);
    setVisibleIfPresent(getElement(fmt::format("CheckIcon_{}", marker)), isShown && isReached);
}

}  // namespace game::dialogs
