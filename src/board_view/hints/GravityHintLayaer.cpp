/*
 * Shows arrows for the direction of fall after a wait, and again at intervals while the player may
 * move. The toggle action starts or stops a chain of delayed calls, in which each hint books the
 * next one.
 */
#include "board_view/hints/GravityHintLayaer.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/EffectMultipointAnimation.h"
#include "match3/board/FieldTable.h"
#include "match3/states/FieldStates.h"
#include "match3/timeline/BoardViews.h"
#include "match3/timeline/ViewActions.h"
#include "platform/tween/Delayed.h"

namespace game::board_view {

namespace {

constexpr double FIRST_GRAVITY_HINT = 5;
constexpr double GRAVITY_HINT_INTERVAL = 10;

}  // namespace

const ClassInfo& GravityHintLayaer::info() {
    static const ClassInfo info = ClassInfo::of<GravityHintLayaer, BaseLayer>("board_view.hints.GravityHintLayaer")
                                      .inject(&GravityHintLayaer::_views)
                                      .inject(&GravityHintLayaer::_states)
                                      .inject(&GravityHintLayaer::_table)
                                      .postConstruct(&GravityHintLayaer::initialise)
                                      .preDestroy(&GravityHintLayaer::stopTimer);
    return info;
}

void GravityHintLayaer::initialise() {
    _views->add(this, &GravityHintLayaer::toggle);
}

void GravityHintLayaer::toggle(const match3::ToggleHintsLayerAction& action) {
    // The old call is removed even when hints are switched on, so that repeated actions don't run
    // several chains side by side. The hints then come after 5, 15 and 25 seconds.
    stopTimer();
    if (action.show) {
        tween::Delayed::call(FIRST_GRAVITY_HINT, this, &GravityHintLayaer::showGravityHint);
    }
}

void GravityHintLayaer::stopTimer() {
    tween::Delayed::killCallsTo(this, &GravityHintLayaer::showGravityHint);
}

void GravityHintLayaer::showGravityHint() {
    if (!_states->isPlayState()) {
        // Returning here books no further call, so the chain ends until the next action with show
        // set.
        return;
    }
    const auto arrows = make<EffectMultipointAnimation>("gravityTip");
    addChild(arrows);
    for (const match3::GameCell* cell : _table->selectCells(nullptr, match3::SelectType::ACTIVE_FIELD)) {
        // One effect draws the arrows of all selected cells, each turned to its own cell's
        // direction.
        arrows->addRenderPoint(CellsLayer::getPoint2(*cell), CellsLayer::getFallRotation(cell->getDirection()));
    }
    tween::Delayed::call(GRAVITY_HINT_INTERVAL, this, &GravityHintLayaer::showGravityHint);
}

}  // namespace game::board_view
