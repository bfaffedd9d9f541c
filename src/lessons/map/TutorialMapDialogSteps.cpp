/*
 * Builds the helpers for the actions of map lessons and ties each run to the dialogs around it.
 * While the lesson waits, an opening dialog goes to openDialogHandler(), where a subclass may
 * decide to start. prepare() then adds the listeners of the run, and by default a closing dialog
 * leads through closeDialogHandler() to clean(). Listeners live in two sets: _waiting for the time
 * before a run, and _running for the run itself.
 */
#include "lessons/map/TutorialMapDialogSteps.h"

#include <algorithm>

#include "dialogs/level/LevelStartDialog.h"
#include "lessons/map/leaderboardUtils.h"
#include "lessons/map/mapUtils.h"
#include "lessons/map/startBoosterUtils.h"
#include "screens/map/StateDialogsHelper.h"
#include "shell/ITutorialGate.h"
#include "ui/dialogs/DialogManager.h"

namespace game::lessons {

using shell::DialogEvent;

Ref<flow::TutorialActionItem> TutorialMapDialogSteps::getAction(const player::TutorialActionsData& actionsData) {
    const std::string& type = actionsData.actionType;
    // A lambda, so getDialogTarget() is asked only for the types that use this message. It
    // captures by reference and must not outlive this call.
    const auto message = [&] { return make<MapDialogUtil>(getDialogTarget(actionsData)); };
    Utils utils;
    if (type == "actionStartBooster") {
        utils = {make<StartBoosterSelectUtill>(), message()};
    } else if (type == "actionStartBoosterReminder") {
        utils = {make<StartBoosterAnimateUtil>(), message()};
    } else if (type == "actionStartBoosterBuy") {
        utils = {make<BuyBoosterUtil>()};
    } else if (type == "actionBonusLocationOpen") {
        utils = {message(), make<BonusLocationSelectUtill>()};
    } else if (type == "actionCookbook") {
        utils = {message()};  // the map's menu has no cookbook to point at
    } else if (type == "actionLeaderboardStart") {
        utils = {make<LeaderboardStartMapDialogUtil>()};
    } else if (type == "actionLeaderboardReward") {
        utils = {make<LeaderboardRewardMapDialogUtil>()};
    } else if (type == "actionLeaderboardInfo") {
        utils = {make<LeaderboardInfoMapDialogUtil>()};
    } else {
        // Null tells the caller that the type is not one of the map's.
        return nullptr;
    }
    // Added after the type's own helpers, so the step is reported as started only once they have
    // been set up.
    utils.push_back(make<SkipSettingsUtill>());
    utils.push_back(make<MapAnalyticsSendStartStepUtil>());
    return itemFactory(actionsData, utils);
}

void TutorialMapDialogSteps::subscribe() {
    onDialog(_waiting, DialogEvent::OPEN_DIALOG, [this](const QueueNode& node) { openDialogHandler(node); });
}

void TutorialMapDialogSteps::prepare() {
    TutorialMapSteps::prepare();
    // Virtual, and called last: a subclass that overrides it with nothing gets a run that no
    // closing dialog ends.
    addHandlers();
}

void TutorialMapDialogSteps::addHandlers() {
    // A player who chooses a booster before the first action needs no lesson.
    _running.on(ed(), dialogs::LevelStartDialog::START_BOOSTER_SELECTED, [this] { active() ? next() : clean(); });
    onDialog(_running, DialogEvent::CLOSE_DIALOG, [this](const QueueNode& node) { closeDialogHandler(node); });
}

void TutorialMapDialogSteps::clean() {
    // A lesson that is cleaned before it was prepared keeps waiting for its dialog; only a real
    // run uses it up. The question comes before the base class cleans up.
    if (prepared()) {
        _waiting.clear();
    }
    _window = nullptr;
    TutorialMapSteps::clean();
}

// Dialogs.

void TutorialMapDialogSteps::onDialog(flow::Subscriptions& subscriptions, events::EventOf<DialogEvent> type,
                                      std::function<void(const QueueNode&)> handler) {
    // The handler is moved into the listener, which owns it from then on. The event must carry a
    // node, as it is dereferenced unchecked.
    subscriptions.on(ed(), type, [handler = std::move(handler)](DialogEvent& event) { handler(*event.queueNode); });
}

bool TutorialMapDialogSteps::checkAvailable(const QueueNode& queueNode) const {
    // With the default empty getDialogs() this is false for every dialog.
    return !shell::ITutorialGate::isLessonRunning() && std::ranges::count(getDialogs(), queueNode.windowName) > 0;
}

ui::DialogWindowScenery* TutorialMapDialogSteps::getWindow() const {
    // The order of the ids decides: if two of the dialogs are open, the one listed first is
    // returned.
    for (const std::string_view id : getDialogs()) {
        if (ui::DialogWindowScenery* const dialog = ui::DialogManager::getInstance().getWindow(id)) {
            return dialog;
        }
    }
    return nullptr;
}

void TutorialMapDialogSteps::removeDialogs() {
    ui::DialogManager::getInstance().closeAll();
    // The start dialog is still only a pending delay, which closing the open dialogs does not
    // stop; left alone, it would appear over the lesson.
    screens::StateDialogsHelper::getInstance().levelStarter().removeStartDialogDelay();
}

}  // namespace game::lessons
