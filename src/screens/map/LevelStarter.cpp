/*
 * Decides when a level's start dialog opens and which one it is. A delayed start keeps its level
 * and location in the pending fields while a timer runs. If a dialog is open or queued when the
 * timer ends, nothing opens, and the EMPTY_DIALOGS event later starts the timer again. Direct and
 * delayed starts meet in openGameStartDialog(), which cancels the pending start before it checks
 * lesson, lives, level and live event.
 */
#include "screens/map/LevelStarter.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/levels/LevelsManager.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/dialogs/BuyLifesWindowParams.h"
#include "player/dialogs/levelDialogs.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/events/GameEventsManager.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "shell/ITutorialGate.h"
#include "shell/dialogs/AlertDialogParams.h"
#include "shell/dialogs/DialogEvent.h"
#include "ui/dialogs/DialogManager.h"

namespace game::screens {

namespace {

constexpr double START_DIALOG_DELAY = 3;

void tell(const std::string& titleId, const std::string& textId, const Delegate<void()>& onClose = {}) {
    const auto alert = make<shell::AlertDialogParams>();
    alert->title = services::T::text(titleId);
    alert->message = services::T::text(textId);
    alert->textOk = services::T::text("common_ok");
    // Both ways of answering the alert run the same callback.
    alert->onOk = alert->onCancel = onClose;
    player::openDialog(shell::ALERT_DIALOG, alert);
}

// A std::runtime_error from the level data ends in a log entry and an alert, and no start dialog
// opens. Other exceptions pass through to the caller.
void openRegularStartDialog(match3::LevelsManager& levels, int level) {
    Ref<player::LevelStartWindowParams> params;
    try {
        params = LevelStarter::createLevelStartWindowParams(level);
    } catch (const std::runtime_error& error) {
        Cc::errorch(LevelStarter::CHANNEL, error.what());
        tell("error_title", "map_level_damaged");
        return;
    }
    // Super-hard levels have no dialog of their own.
    const auto& keys = player::GAME_START_DIALOGS;
    const bool isHard = levels.getLevelDifficulty(level) > 0;
    // A boss goal outranks difficulty: with one, a level of difficulty 2 opens the boss dialog;
    // without it, the hard one. Difficulty 0 gives the normal dialog.
    player::openDialog(!params->bossFight.empty() ? keys.boss : isHard ? keys.hard : keys.normal, params);
}

}  // namespace

Ref<player::LevelStartWindowParams> LevelStarter::createLevelStartWindowParams(int level) {
    auto& levels = context::AppContext::get<match3::LevelsManager>();
    const auto params = make<player::LevelStartWindowParams>();
    params->level = level;
    params->startBoosters = levels.getLevelStartBoosters(level);
    params->requirements = levels.getLevelRequirements(level);
    const auto boss = std::ranges::find_if(params->requirements, [](const Ref<match3::LevelRequirement>& goal) {
        return goal->getType() == "boss_fight" || goal->getType() == "boss_ai";
    });
    // Holds the type of the first boss goal. Empty means that there is none, which is what
    // openRegularStartDialog() tests.
    params->bossFight = boss == params->requirements.end() ? "" : (*boss)->getType();
    return params;
}

void LevelStarter::tellEventIsOver(const player::UserGameEvent& event, Delegate<void()> onClose) {
    tell(event.eventConfig().title, "map_event_is_over", onClose);
}

// `location` must stay a copy: onDelayEnd() passes _pendingLocation, which the first step here
// sets to null. With a reference, the rest of the method would see null.
void LevelStarter::openGameStartDialog(int level, Location location) {
    removeStartDialogDelay();
    // The pending start is already cancelled here, so the dialog doesn't come by itself after the
    // lesson. Somebody has to ask for it again.
    if (shell::ITutorialGate::isLessonRunning()) {
        return;
    }
    if (!player::M3User::instance().lives().canPlay()) {
        // Runs the whole method again after the purchase, with the same level and location, so the
        // lesson and the lives are checked anew. The shop is closed first.
        const auto startAfterPurchase = Delegate<void()>::closure(this, [this, level, location] {
            player::findDialogManager()->closeWindow(player::SHOP_LIFE_DIALOG.id);
            openGameStartDialog(level, location);
        });
        player::openDialog(player::SHOP_LIFE_DIALOG, make<player::BuyLifesWindowParams>(startAfterPurchase));
        return;
    }
    player::M3Repository& repository = player::M3Repository::getInstance();
    // Level 12 is stored as "lvl12". Selection happens before the checks below, so it changes even
    // when no dialog opens.
    repository.selectedLevel = "lvl" + std::to_string(level);
    repository.location = location;

    auto& levels = context::AppContext::get<match3::LevelsManager>();
    const Ref<player::UserGameEvent> event =
        player::User::instance().events().getLocationEventByLocationId(location->location, false);
    if (!levels.hasLevel(level)) {
        Cc::errorch(CHANNEL, fmt::format("Level #{} was not found in assets. try to check locations_zip", level));
    } else if (!event) {
        // Without a live event at this location, the level opens as a regular one.
        openRegularStartDialog(levels, level);
    } else if (!event->completed() && !event->finished() &&
               event->getLocationCurrentLevelIndex() == level - location->levelBegin()) {
        // Only the event's current level opens. In a location that begins at 101, level 104 has
        // index 3, so the event's current index must be 3. Other levels, and an event that is
        // completed or finished, open nothing.
        player::openDialog(player::EVENT_LEVELS_DIALOG, make<player::EventRewardDialogParams>(event));
    }
}

// `location` must not be null, since null stands for "nothing pending" and the dialog code
// dereferences it.
void LevelStarter::addStartDialogDelay(int level, const Location& location, bool isAtOnce) {
    _pendingLevel = level;
    _pendingLocation = location;
    schedule(isAtOnce || level == 2 ? 0 : START_DIALOG_DELAY);
    _countingAnew = player::M3Repository::getInstance().eventDispatcher().listen(
        shell::DialogEvent::EMPTY_DIALOGS, {this, &LevelStarter::onDialogsClosed});
}

// Without a pending start there is nothing to restart. Otherwise the 3 seconds also replace a
// delay of 0, and later recounts use them too.
void LevelStarter::restartStartDialogDelay() {
    if (_pendingLocation) {
        schedule(START_DIALOG_DELAY);
    }
}

void LevelStarter::removeStartDialogDelay() {
    _pendingStart.kill();
    _countingAnew.release();
    // Makes a later restartStartDialogDelay() do nothing.
    _pendingLocation = nullptr;
}

// Remembers the delay for onDialogsClosed() and kills the running timer first, so that at most one
// start is pending.
void LevelStarter::schedule(double seconds) {
    _delay = seconds;
    _pendingStart.kill();
    _pendingStart = tween::Delayed::call(seconds, this, &LevelStarter::onDelayEnd);
}

void LevelStarter::onDialogsClosed(events::Event& /*event*/) {
    // Repeats the last delay, so a start that was asked for at once still comes at once when the
    // dialogs have closed.
    schedule(_delay);
}

void LevelStarter::onDelayEnd() {
    const ui::DialogManager& dialogs = ui::DialogManager::getInstance();
    // If a dialog is in the way, the pending fields and the listener stay as they are, and
    // onDialogsClosed() tries again.
    if (!dialogs.currentWindow() && dialogs.queueWindowsCount() == 0) {
        openGameStartDialog(_pendingLevel, _pendingLocation);
    }
}

}  // namespace game::screens
