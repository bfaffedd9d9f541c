/*
 * Starts the lessons of the level's start dialog when it opens, and cleans them up when it closes.
 * openDialogHandler() hands the level to handlerStartTutorial(), where each kind of lesson decides
 * whether it is due. startInWindow() then keeps the window, prepares the lesson and starts it, at
 * once or after a delay. The repeating lessons subscribe again after a run, and measure their
 * period from the times that BuyBoostersController holds for each booster.
 */
#include "lessons/map/startBoosterLessons.h"

#include <array>
#include <stdexcept>

#include "dialogs/level/LevelStartDialog.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/boosters/BuyBoostersController.h"
#include "player/user/M3User.h"

namespace game::lessons {

using dialogs::LevelStartDialog;
using player::BuyBoostersController;
using player::M3Repository;
using player::M3User;

namespace {

constexpr double DIALOG_OPENING_SECONDS = 1;

}  // namespace

// Choosing a booster.

std::span<const std::string_view> TutorialStartBoosterSteps::getDialogs() const {
    return START_DIALOGS;
}

Ref<display::DisplayObject> TutorialStartBoosterSteps::getDialogTarget(
    const player::TutorialActionsData& actionsData) const {
    // There is no target while _window is empty or holds another kind of dialog.
    const auto* const dialog = dynamic_cast<LevelStartDialog*>(_window.get());
    return dialog ? refTo(dialog->getBoosterTile(actionsData.booster)) : nullptr;
}

bool TutorialStartBoosterSteps::ownsBooster() const {
    return M3User::instance().boosters().getCount(booster()) > 0;
}

void TutorialStartBoosterSteps::openDialogHandler(const QueueNode& queueNode) {
    // Dialogs with other parameters fail the cast and start nothing.
    const auto* const params = dynamic_cast<player::LevelStartWindowParams*>(queueNode.windowParam.get());
    if (params && checkAvailable(queueNode)) {
        handlerStartTutorial(params->level);
    }
}

void TutorialStartBoosterSteps::handlerStartTutorial(int level) {
    constexpr std::string_view CHANNEL = "TutorialStartBoosterConstructor";
    // This lesson belongs to exactly one level, while the repeating ones also accept the levels
    // after it.
    if (level != tutorialData().level) {
        return;
    }
    const M3User& user = M3User::instance();
    const Ref<player::UserLevel> record = user.findLevel(level);
    if (!record) {
        Cc::logch(CHANNEL, "user level == null", level, user.findLastLevel());
        return;
    }
    // Has to come before the first use of booster(), which takes the front of this list.
    if (stepData().actions.empty()) {
        Cc::logch(CHANNEL, "stepData error", level, user.findLastLevel(), "record", tutorialData().id);
        return;
    }
    auto* const dialog = dynamic_cast<LevelStartDialog*>(getWindow());
    if (!dialog || !ownsBooster() || record->attempts != 0) {
        return;
    }
    if (const auto* const tile = dialog->getBoosterTile(booster()); !tile || !tile->isEnabled()) {
        Cc::logch(CHANNEL, booster(), "can't be chosen in level", level);
        return;
    }
    // Set only after all checks have passed, so a lesson that doesn't start lends nothing.
    M3Repository::getInstance().lentStartBooster = booster();
    // Keeps the player from pressing anything during the delay. StartBoosterSelectUtill allows
    // touches again, and clean() does so if the lesson ends before that.
    dialog->touchable = false;
    startInWindow(DIALOG_OPENING_SECONDS);
    dialog->setTutorialMode();
}

void TutorialStartBoosterSteps::startInWindow(double delay) {
    // closeDialogHandler() and clean() work on this window, so it is kept before the lesson is
    // prepared.
    _window = refTo(getWindow());
    prepare();
    if (delay > 0) {
        _running.after(delay, [this] { startTutorial(); });
    } else {
        startTutorial();
    }
}

void TutorialStartBoosterSteps::closeDialogHandler(const QueueNode& queueNode) {
    // A dialog with another name can open and close over the start dialog without ending the
    // lesson.
    if (_window && queueNode.windowName == _window->name()) {
        clean();
    }
}

void TutorialStartBoosterSteps::clean() {
    if (_window) {
        _window->touchable = true;
    }
    TutorialMapDialogSteps::clean();
}

// The lessons that repeat.

void RepeatingStartBoosterSteps::subscribe() {
    // takeTurn() divides by the period and booster() needs an action, so a record that lacks
    // either is refused before anything is subscribed.
    if (stepData().actions.empty() || stepData().replay <= 0) {
        throw std::invalid_argument("it needs an action, and a \"replay\" above 0");
    }
    TutorialStartBoosterSteps::subscribe();
}

void RepeatingStartBoosterSteps::clean() {
    // Asked before the base class cleans up, so that the answer is about the run that ends here.
    // Cleaning a lesson that wasn't prepared doesn't subscribe it again.
    const bool hasRun = prepared();
    TutorialStartBoosterSteps::clean();
    if (hasRun) {
        subscribe();
    }
}

void RepeatingStartBoosterSteps::openDialogHandler(const QueueNode& queueNode) {
    if (active()) {
        // The next action begins shortly after this handler has returned, not within it.
        _running.after(0.05, [this] { next(); });
    } else {
        TutorialStartBoosterSteps::openDialogHandler(queueNode);
    }
}

bool RepeatingStartBoosterSteps::takeTurn(int level, const std::map<std::string, int>& lastTimes) {
    const int attempt = M3Repository::getInstance().sesionAttempt;
    const int lastTime = lastTimes.contains(booster()) ? lastTimes.at(booster()) : 0;
    // With a period of 3 and a last time of 4, attempts 7 and 10 are due, while 8 and 9 aren't. A
    // booster without an entry counts from 0. The attempt already answered with true is refused,
    // so opening the dialog again before the next level start doesn't repeat the lesson.
    if (level < tutorialData().level || attempt == _showedAttempt || (attempt - lastTime) % stepData().replay != 0) {
        return false;
    }
    _showedAttempt = attempt;
    return true;
}

void TutorialStartBoosterBuySteps::handlerStartTutorial(int level) {
    // takeTurn() uses up the attempt when it answers true, so it is asked last, once the lesson is
    // otherwise possible.
    if (!ownsBooster() && takeTurn(level, BuyBoostersController::getInstance().buyedBoosters)) {
        startInWindow(0);
    }
}

void TutorialStartBoosterReminderSteps::handlerStartTutorial(int level) {
    if (ownsBooster() && takeTurn(level, BuyBoostersController::getInstance().usedStartBoosters)) {
        startInWindow(DIALOG_OPENING_SECONDS);
    }
}

}  // namespace game::lessons
