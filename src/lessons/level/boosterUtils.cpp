/*
 * Takes a player through picking a booster on the panel and then applying it on the board. Both
 * steps lend the booster through the base execute() and wait in awaitUse() for it to be applied or
 * refused. Disposal schedules the buttons' return and ends the loan. The pick is handled apart, by
 * onBoosterActivated(), which closes the message without disposing the helper itself.
 */
#include "lessons/level/boosterUtils.h"

#include <limits>

#include "match3/board/InputEvents.h"
#include "match3/board/M3GameEvent.h"
#include "match3/boosters/BoosterController.h"
#include "platform/util/Cc.h"
#include "player/config/DovizudivGameConstants.h"
#include "screens/level/hud/GameFieldUI.h"
#include "services/sound/SoundManager.h"

namespace game::lessons {

void BoosterFieldClickUtill::onDispose() {
    lesson().enableBoostersAfter(_buttonsDelay);
    lesson().takeBoosterBack();
}

void BoosterFieldClickUtill::awaitUse() {
    const auto complete = [this] {
        lesson().closeMessageCallback();
        dispose();
    };
    _subscriptions.on(ed(), match3::M3GameEvent::APPLY_BOOSTER, complete);
    _subscriptions.on(ed(), match3::M3GameEvent::BOOSTER_REFUSED, [this, complete] {
        // The queue is dropped before the action completes, so that completing it finds no further
        // actions to go on to.
        lesson().dropQueue();
        complete();
    });
}

void BoosterSelectUtill::execute() {
    BoosterFieldClickUtill::execute();
    // Set before any listener is added, because onDispose() reads it however the action ends.
    _buttonsDelay = 0.5;
    ui().boostersPanel().tutorialUnlockButton(actionsData().booster);
    _subscriptions.on(ed(), match3::BoosterEvent::BOOSTER,
                      [this](match3::BoosterEvent& event) { onBoosterActivated(event.boosterName); });
    awaitUse();
    drawHole(false);
    lesson().setAvailableMoveStones(false);
    get<services::SoundManager>()->playSound("5_Magi_ball_appear");
}

void BoosterSelectUtill::onDispose() {
    Cc::logch("BoosterSelectUtill", "enableButton booster: " + actionsData().booster);
    BoosterFieldClickUtill::onDispose();
}

/// The button has another size in the other orientation.
void BoosterSelectUtill::resize() {
    // After the pick the buttons are disabled, so a turn of the screen must not frame one of them
    // again.
    if (!_isPicked) {
        drawHole(true);
    }
}

void BoosterSelectUtill::drawHole(bool quick) const {
    const flow::TutorialHand hand{std::string(player::DovizudivGameConstants::boosterSelectUtillTap)};
    view().drawBlockerBounds(refTo(ui().boostersPanel().getBoosterButton(actionsData().booster)), hand, quick);
}

void BoosterSelectUtill::onBoosterActivated(const std::string& booster) {
    // The controller has heard of the tap first. It takes no booster while stones are still moving.
    if (_isPicked || !get<match3::BoosterController>()->isHandler()) {
        return;
    }
    // Set first, so a repeated event returns early and cannot close the message twice.
    _isPicked = true;
    ui().boostersPanel().disableButtons();
    lesson().closeMessageCallback();
    Cc::logch("BoosterSelectUtill", "disableButtons boosters name: " + booster);
}

void ApplyBoosterUtill::execute() {
    using match3::InteractiveStoneMouseEvent;
    BoosterFieldClickUtill::execute();
    awaitUse();
    // Clicks on an empty cell or on a stone that may not move are swallowed. The highest priority
    // puts this check ahead of the board's own listeners, which stopImmediatePropagation() can
    // then keep from spending the booster there.
    const auto clickWandHandler = [](InteractiveStoneMouseEvent& event) {
        const match3::GameStone* const stone = event.cell->getStone();
        if (!stone || !stone->allowedMove) {
            event.stopImmediatePropagation();
        }
    };
    _subscriptions.on(ed(), InteractiveStoneMouseEvent::CLICK, clickWandHandler, std::numeric_limits<int>::max());
}

}  // namespace game::lessons
