/*
 * Gives each idle kind a driver with its own timer and its own pass over the stones. When a timer
 * fires, showAnimation() starts it anew, collects the stones that can play now and lets the pass
 * pick one. Touches and board actions push back the timers of the kinds that ask for it, through
 * restartTimers(). Outside the play state a timer that fires isn't renewed, so its kind stays
 * silent until such a restart.
 */
#include "board_view/idle/FieldAnimations.h"

#include "board_view/hints/HintsLayer.h"
#include "board_view/mechanics/climb/ClimbOutLayer.h"
#include "board_view/panels/IGameFieldUI.h"
#include "board_view/stones/StoneLayer.h"
#include "board_view/stones/StoneWrapper.h"
#include "display/tree/Stage.h"
#include "display/tree/TouchEvent.h"
#include "display/tree/TouchPhase.h"
#include "match3/board/GameField.h"
#include "match3/states/FieldStates.h"
#include "match3/timeline/BoardViews.h"
#include "platform/base/random.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"

namespace game::board_view {

using match3::GameStone;

const ClassInfo& FieldAnimations::info() {
    static const ClassInfo info = ClassInfo::of<FieldAnimations, Object>("board_view.idle.FieldAnimations")
                                      .inject(&FieldAnimations::_views)
                                      .inject(&FieldAnimations::_field)
                                      .inject(&FieldAnimations::_states)
                                      .inject(&FieldAnimations::_stones)
                                      .inject(&FieldAnimations::_hints)
                                      .inject(&FieldAnimations::_climbExits)
                                      .inject(&FieldAnimations::_ui)
                                      .postConstruct(&FieldAnimations::initilize)
                                      .preDestroy(&FieldAnimations::destroy);
    return info;
}

void FieldAnimations::initilize() {
    for (const IdleKind& kind : idleKinds()) {
        // The driver keeps a pointer to the kind, so the elements of idleKinds() must outlive this
        // object.
        _drivers.push_back({&kind});
    }
    // A separate loop, because the timers hold references into _drivers. The vector must not grow
    // once the first timer runs, or those references would dangle.
    for (Driver& driver : _drivers) {
        startTimer(driver);
    }
    _views->add(this, &FieldAnimations::onRestart);
    _views->add(this, &FieldAnimations::onToggleHints);
    display::Stage::globalStage->addEventListener(display::TouchEvent::TOUCH,
                                                  {this, &FieldAnimations::activityUserHandler});
}

void FieldAnimations::destroy() {
    tween::Tweens::killTweensOf(this);
    // The stage may already be gone when this object is destroyed.
    if (display::Stage* const stage = display::Stage::globalStage) {
        stage->removeEventListener(display::TouchEvent::TOUCH, {this, &FieldAnimations::activityUserHandler});
    }
}

void FieldAnimations::startTimer(Driver& driver) {
    driver.timer.kill();
    // The random part keeps the rhythm uneven: with a delay of 4, a randomDelay of 2 and a draw of
    // 0.5, the timer fires after 5 s.
    driver.timer = tween::Delayed::call(driver.kind->delay + driver.kind->randomDelay * randomDouble(), this,
                                        [this, &driver] { showAnimation(driver); });
}

void FieldAnimations::restartTimers(IdleKind::Restart cause) {
    for (Driver& driver : _drivers) {
        if (driver.kind->restart == cause) {
            startTimer(driver);
        }
    }
}

void FieldAnimations::onRestart(const match3::RestartFieldAnimationsAction& /*action*/) {
    restartTimers(IdleKind::Restart::OnHintSwitch);
}

void FieldAnimations::onToggleHints(const match3::ToggleHintsLayerAction& /*action*/) {
    // Switching the hints on and switching them off both restart the timers, so the action's value
    // isn't read.
    restartTimers(IdleKind::Restart::OnHintSwitch);
}

void FieldAnimations::activityUserHandler(display::TouchEvent& event) {
    const auto& touches = event.touches();
    // Reacts to the start of a touch, so a finger that moves or lifts doesn't push the timers back
    // again.
    if (!touches.empty() && touches.front()->phase() == display::TouchPhase::BEGAN) {
        restartTimers(IdleKind::Restart::OnTouch);
    }
}

void FieldAnimations::showAnimation(Driver& driver) {
    if (_states->currentState() && _states->currentState()->name() != "playState") {
        return;
    }
    // Renewed before the stones are looked up, so that a round with nothing to play doesn't end
    // the timer.
    startTimer(driver);
    std::vector<GameStone*> stones =
        _field->fieldTable()->selectStones(driver.kind->selector, match3::SelectType::ACTIVE_FIELD);
    if (stones.empty()) {
        return;
    }
    const IdleBoard board{*_field, *_stones, *_hints, *_climbExits, *_ui};
    // Filtered before the pass chooses, so that it picks among stones that can play. This also
    // ensures that the chosen stone has a wrapper, which is used below without another check.
    std::erase_if(stones, [&](const GameStone* stone) {
        const StoneWrapper* const wrapper = _stones->getStoneWrapper(stone);
        return !wrapper || !wrapper->view() || !driver.kind->availablePlay(board, *wrapper);
    });
    if (const GameStone* const stone = driver.pass.next(std::move(stones))) {
        driver.kind->playView(board, *_stones->getStoneWrapper(stone));
    }
}

}  // namespace game::board_view
