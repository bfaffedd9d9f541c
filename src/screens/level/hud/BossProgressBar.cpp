/*
 * Turns the damage done to a boss into a falling percentage. setRequirements picks the goal, and
 * before that, or without such a goal, setCount leaves the bar at its full 100. Hits and full
 * updates both go through setCount, which limits the count and redraws only when the percentage
 * changes.
 */
#include "screens/level/hud/BossProgressBar.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdint>

#include "match3/board/LevelCounter.h"
#include "match3/mechanics/LevelCompleteController.h"

namespace game::screens {

namespace {

constexpr const char* HEALTH_FILL = "ProgressBarBossBg";

}  // namespace

const ClassInfo& BossProgressBar::info() {
    static const ClassInfo info = ClassInfo::of<BossProgressBar, UIElement>("screens.BossProgressBar")
                                      .inject(&BossProgressBar::_lCController)
                                      .inject(&BossProgressBar::_counter)
                                      .bind(&BossProgressBar::_tfCount, "tfCount")
                                      .bind(&BossProgressBar::_progressBar, "ProgressBarBoss");
    return info;
}

void BossProgressBar::onUIInitialized() {
    _progressBar->setSeconds(0.3);
    _progressBar->setBarName(HEALTH_FILL);
}

void BossProgressBar::onTemplateChanged() {
    // The new elements take over the percentage that was kept, without an animation, as the health
    // itself hasn't changed.
    updateBar(false);
}

void BossProgressBar::setRequirements(const match3::LevelRequirements& goals) {
    const auto found = std::ranges::find(goals, "boss_fight", &match3::LevelRequirement::getType);
    _requirement = found != goals.end() ? *found : nullptr;
}

int BossProgressBar::reachedCount() const {
    return _requirement ? _lCController->getCount(*_requirement, *_counter) : 0;
}

void BossProgressBar::updateCounters() {
    setCount(reachedCount());
}

void BossProgressBar::setCount(int count) {
    if (!_requirement) {
        return;
    }
    const int need = _requirement->getCount();
    // With 12 shown, a hit of 5 and only 15 counted by the rules, this gives 15 and not 17.
    _curCount = std::min({count, need, reachedCount()});
    // The share of damage is rounded down, so the health is rounded up: 299 of 300 gives 99 and
    // leaves 1, and 0 appears only at the full count. The 64-bit product can't overflow, and a
    // goal of 0 counts as beaten.
    const int percents = need > 0 ? 100 - static_cast<int>(int64_t{_curCount} * 100 / need) : 0;
    if (std::exchange(_curPercents, percents) != percents) {
        updateBar(true);
    }
}

void BossProgressBar::updateBar(bool animate) {
    _tfCount->setText(fmt::format("{}%", _curPercents));
    _progressBar->setProgress(_curPercents / 100.0, animate);
    setVisibleIfPresent(_progressBar->getElement(HEALTH_FILL), _curPercents > 0);
}

}  // namespace game::screens
