/*
 * Shows a bubble over a randomly picked milk stone at intervals, as long as the timer runs and
 * hints are not locked. Timeline actions start, stop, lock and unlock it. When the timer fires,
 * showHint first starts the next period, then schedules addHint for the chosen stone and clear for
 * the end of the hint.
 */
#include "board_view/mechanics/milk/FriendHelpLayer.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/createGraphics.h"
#include "match3/board/GameField.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/timeline/BoardViews.h"
#include "platform/base/random.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "platform/util/ArrayUtils.h"

namespace game::board_view {

using tween::Delayed;

const ClassInfo& FriendHelpLayer::info() {
    static const ClassInfo info = ClassInfo::of<FriendHelpLayer, BaseLayer>("board_view.mechanics.milk.FriendHelpLayer")
                                      .inject(&FriendHelpLayer::_views)
                                      .inject(&FriendHelpLayer::_field)
                                      .inject(&FriendHelpLayer::_look)
                                      .postConstruct(&FriendHelpLayer::initialise)
                                      .preDestroy(&FriendHelpLayer::preDestroy);
    return info;
}

void FriendHelpLayer::initialise() {
    _views->add(this, &FriendHelpLayer::onHelpTimers);
    _views->add(this, &FriendHelpLayer::onToggleHints);
    _views->add(this, &FriendHelpLayer::lock);
    _views->add(this, &FriendHelpLayer::unlock);
}

void FriendHelpLayer::preDestroy() {
    tween::Tweens::killTweensOf(this);
}

void FriendHelpLayer::startTimer() {
    constexpr double PERIOD = 7;
    // Removing the pending call first means that repeated starts restart the period instead of
    // adding further timers.
    Delayed::killCallsTo(this, &FriendHelpLayer::showHint);
    if (!_lock) {
        Delayed::call(PERIOD, this, &FriendHelpLayer::showHint);
    }
}

void FriendHelpLayer::setRunning(bool isRunning) {
    if (isRunning) {
        startTimer();
        return;
    }
    Delayed::killCallsTo(this, &FriendHelpLayer::showHint);
    clear();
}

void FriendHelpLayer::lock(const match3::LockHintsAction& /*action*/) {
    _lock = true;
    // Just the timer stops here. A hint that is already under way still gets its bubble and is
    // cleared on time.
    Delayed::killCallsTo(this, &FriendHelpLayer::showHint);
}

void FriendHelpLayer::unlock(const match3::UnlockHintsAction& action) {
    // Without this flag the lock stays on, and startTimer goes on refusing to schedule.
    if (action.friendsToo) {
        _lock = false;
        startTimer();
    }
}

void FriendHelpLayer::showHint() {
    constexpr double LONGEST_WAIT = 0.5;
    constexpr double UNTIL_CLEARED = 2;
    startTimer();
    std::vector<match3::GameStone*> chosen;
    ArrayUtils::fillRandomVec(
        _field->fieldTable()->selectStones(match3::selectors::MILK_WITHOUT_BLOKERS, match3::SelectType::ACTIVE_FIELD),
        chosen, 1);
    for (const match3::GameStone* stone : chosen) {
        Delayed::call(randomDouble() * LONGEST_WAIT, this, &FriendHelpLayer::addHint,
                      CellsLayer::getPoint(stone->posX(), stone->posY()));
    }
    // The bubble comes after 0 to 0.5 seconds, so it has at least 1.5 seconds before it shrinks.
    // At 2 seconds, clearing is well ahead of the next hint at 7.
    Delayed::call(UNTIL_CLEARED, this, &FriendHelpLayer::clear);
}

void FriendHelpLayer::addHint(Point position) {
    _hint = make<FriendHelpHintObject>(_look->fontName);
    _hint->setX(position.x);
    _hint->setY(position.y);
    _hint->start();
    addChild(_hint);
}

void FriendHelpLayer::clear() {
    // A bubble still waiting to be added would otherwise appear after the clearing.
    Delayed::killCallsTo(this, &FriendHelpLayer::addHint);
    if (_hint) {
        // The member is emptied at once, while the bubble shrinks and removes itself, so a second
        // clear does nothing.
        std::exchange(_hint, nullptr)->end();
    }
}

}  // namespace game::board_view
