/*
 * Decides, whenever the hints are switched on, whether the player is close enough to the end to be
 * reminded of the goals. The toggle action starts or stops the timer; starting it schedules a
 * delayed call only if few moves remain and the goals are nearly reached. Stopping cancels that
 * pending call, and so does the destruction of the layer.
 */
#include "board_view/cells/HintsLayer.h"

#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/goals/RequirementCheckers.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/timeline/BoardViews.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/Log.h"
#include "platform/tween/Delayed.h"

namespace game::board_view {

namespace {

constexpr double MOVE_HINT_DELAY = 5;
constexpr double GOAL_HINT_DELAY = 1;
constexpr int LAST_MOVES = 5;
constexpr int LAST_PIECES = 5;
constexpr double NEARLY_ALL = 0.9;

}  // namespace

const ClassInfo& HintsLayer::info() {
    static const ClassInfo info = ClassInfo::of<HintsLayer, BaseLayer>("board_view.cells.HintsLayer")
                                      .inject(&HintsLayer::_views)
                                      .inject(&HintsLayer::_field)
                                      .inject(&HintsLayer::_builderDO)
                                      .inject(&HintsLayer::_counter)
                                      .inject(&HintsLayer::_checkers)
                                      .postConstruct(&HintsLayer::initialise)
                                      .preDestroy(&HintsLayer::stopTimer);
    return info;
}

void HintsLayer::initialise() {
    _views->add(this, &HintsLayer::toggle);
}

void HintsLayer::toggle(const match3::ToggleHintsLayerAction& action) {
    if (action.show) {
        startTimer(MOVE_HINT_DELAY);
    } else {
        stopTimer();
    }
}

void HintsLayer::startTimer(double /*delay*/) {
    if (_field->replay) {
        return;
    }
    notBuiltYet("hints that show a move");
    const int movesLeft = _counter->getValue("has_moves") - _counter->getValue("move_count");
    // With 30 moves granted and 25 made, 5 are left and the goals are checked; with 6 left they
    // aren't.
    if (movesLeft <= LAST_MOVES && isLastRequirements()) {
        tween::Delayed::call(GOAL_HINT_DELAY, this, &HintsLayer::showRequirementHint);
    }
}

void HintsLayer::stopTimer() {
    tween::Delayed::killCallsTo(this, &HintsLayer::showRequirementHint);
}

bool HintsLayer::isLastRequirements() const {
    int64_t target = 0;
    int64_t done = 0;
    for (const auto& goal : _builderDO->requirements) {
        // A goal of type "moves" is left out, as it would distort the sum of things to collect.
        if (goal->getType() != "moves") {
            target += goal->getCount();
            done += _checkers->count(*goal, *_counter);
        }
    }
    // With 25 of 30 done, 5 are missing, which is enough; 90 of 100 passes by its share of 0.9,
    // while 89 of 100 fails both tests. Equal sums, also 0 and 0 without goals, give false before
    // the division.
    return done != target &&
           (target - done <= LAST_PIECES || static_cast<double>(done) / static_cast<double>(target) >= NEARLY_ALL);
}

void HintsLayer::showRequirementHint() {
    notBuiltYet("hints that show what the goals still need");
}

}  // namespace game::board_view
