/*
 * Turns events about tasks, farm levels, presents and collections into scenes and dialogs that
 * come one after another. Levels, presents and finds are gathered for a moment and then sorted by
 * announceNews(), while completed collections and lootboxes go straight to announce(). announce()
 * queues an opener in _announcements, and openNext() takes from that queue when the hand is free
 * or a dialog has closed. Two queues are at work: _waitingForHand holds back actions while a tool
 * is dragged, and _announcements keeps dialogs from piling up.
 */
#include "screens/farm/FarmAnnouncer.h"

#include <algorithm>

#include "farm/field/BuilderField.h"
#include "farm/field/farmStateDialogs.h"
#include "farm/field/scenes/tasks/FieldTaskFinishScanario.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/tasks/FarmGoal.h"
#include "farm/model/user/FarmUser.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "player/M3Repository.h"
#include "player/dialogs/openDialog.h"
#include "player/events/GameEventsManager.h"
#include "player/tasks/TasksManager.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"
#include "screens/map/StateDialogsHelper.h"
#include "shell/ITutorialGate.h"
#include "shell/dialogs/DialogEvent.h"
#include "ui/dialogs/DialogManager.h"

namespace game::screens {

using farm::FarmGameEvent;
using player::openDialog;

namespace {

// Long enough for the events of one change to arrive, so that announceNews() sees them together.
constexpr double LEVEL_DIALOG_DELAY = 0.15;

}  // namespace

void FarmAnnouncer::construct() {
    const auto on = [this](events::EventDispatcher& source, const char* type,
                           void (FarmAnnouncer::*handler)(events::Event&)) {
        _listening.push_back(source.listen(type, {this, handler}));
    };
    farm::FarmUser& user = farm::FarmUser::instance();
    on(user, FarmGameEvent::BEFORE_LEVEL_CHANGED, &FarmAnnouncer::beforeLevelChanged);
    on(user, FarmGameEvent::LEVEL_REWARD, &FarmAnnouncer::onLevelReward);
    on(user, FarmGameEvent::ITEMS_FOUND, &FarmAnnouncer::onItemsFound);
    on(user, FarmGameEvent::COLLECTION_COMPLETED, &FarmAnnouncer::onCollectionCompleted);
    on(user, FarmGameEvent::COLLECTION_LOOTBOX, &FarmAnnouncer::onCollectionLootbox);
    // The tasks and the live events send the same event type, and only the source tells them
    // apart, so each has its own handler.
    on(player::User::instance().tasks(), player::UserEvent::TASK_COMPLETED, &FarmAnnouncer::onTaskCompleted);
    on(player::User::instance().events(), player::UserEvent::TASK_COMPLETED, &FarmAnnouncer::onEventsCompleted);
    _listening.push_back(player::M3Repository::getInstance().eventDispatcher().listen(
        shell::DialogEvent::CLOSE_DIALOG, {this, &FarmAnnouncer::onDialogClosed}));
}

void FarmAnnouncer::dispose() {
    _listening.clear();
    _announcements.clear();
    _waitingForHand.clear();
    // The delayed calls of lookAtHand() and announceNews() are bound to this object and must not
    // fire after it is disposed.
    tween::Tweens::killTweensOf(this);
}

/// A dialog or a speech would take a tool away that the player is dragging over the beds.
void FarmAnnouncer::whenHandIsFree(std::function<void()> act) {
    _waitingForHand.push_back(std::move(act));
    // Only the first entry starts the looking; later ones find it under way and just join the
    // queue. With a free hand the action runs before this method returns.
    if (_waitingForHand.size() == 1) {
        lookAtHand();
    }
}

void FarmAnnouncer::lookAtHand() {
    constexpr double LOOK_AGAIN_SECONDS = 0.1;
    const farm::BuilderField* const field = farm::BuilderField::instance();
    // Without a field there is no tool to drag, and the actions run at once.
    if (field && field->isToolInUse()) {
        tween::Delayed::call(LOOK_AGAIN_SECONDS, this, &FarmAnnouncer::lookAtHand);
        return;
    }
    // The queue is emptied before the actions run, so one that calls whenHandIsFree() again finds
    // an empty queue and starts a new look.
    for (const std::function<void()>& act : std::exchange(_waitingForHand, {})) {
        act();
    }
}

// Tasks and live events.

void FarmAnnouncer::onTaskCompleted(events::Event& event) {
    // The task is taken out of the event now, because the action may run long after the event has
    // been handled.
    whenHandIsFree([this, task = event.data()[0].asObject<player::UserTask>()] { announceTask(task); });
}

void FarmAnnouncer::announceTask(const Ref<player::UserTask>& task) {
    const auto isBuilding = [](const player::TaskDataGoal& goal) { return goal.type == farm::FarmGoal::ON_FIELD; };
    if (task->counters().empty()) {
        return;
    }
    // A task whose goals are all ON_FIELD gets a scene, which receives the task. One goal of
    // another kind is enough for the main dialog instead, and then the task is completed here.
    if (std::ranges::all_of(task->config->goal, isBuilding)) {
        _scenes.add(make<farm::FieldTaskFinishScanario>(task));
        return;
    }
    task->trigerComplete();
    if (!ui::DialogManager::getInstance().hasWindow(farm::META_MAIN_DIALOG.id)) {
        openDialog(farm::META_MAIN_DIALOG);
    }
}

void FarmAnnouncer::onEventsCompleted(events::Event& /*event*/) {
    whenHandIsFree([] { StateDialogsHelper::getInstance().showEventsRewardDialog(); });
}

// Farm levels.

void FarmAnnouncer::beforeLevelChanged(events::Event& /*event*/) {
    // The first value is kept: if the level goes from 3 to 4 and on to 5 before the news is
    // announced, 3 remains, and announceLevels() sees the whole climb.
    _levelBefore = _levelBefore.value_or(farm::FarmUser::instance().level());
    announceSoon();
}

void FarmAnnouncer::onLevelReward(events::Event& event) {
    _presents.push_back(event.data().asObject<farm::FarmLevelRewardData>());
    announceSoon();
}

void FarmAnnouncer::announceSoon() {
    // Only the first call sets the timer. Later ones join it without prolonging the delay.
    if (!std::exchange(_isAnnouncingSoon, true)) {
        tween::Delayed::call(LEVEL_DIALOG_DELAY, this, &FarmAnnouncer::announceNews);
    }
}

void FarmAnnouncer::announceNews() {
    // Cleared first, so that news arriving from now on sets a new timer.
    _isAnnouncingSoon = false;
    announceLevels();
    for (const Value& found : std::exchange(_finds, {})) {
        announce([found] {
            openDialog(farm::ITEMS_FOUND_DIALOG, make<farm::ItemsFoundDialogParams>(found), {.top = true});
        });
    }
}

/// A new level is announced together with the present for reaching it, and so after the presents on the way there.
void FarmAnnouncer::announceLevels() {
    const int reached = farm::FarmUser::instance().level();
    // Without a level change this equals the reached level, so no present passes the test below
    // and each gets a dialog of its own.
    int announced = std::exchange(_levelBefore, std::nullopt).value_or(reached);
    for (const Ref<farm::FarmLevelRewardData>& present : std::exchange(_presents, {})) {
        const int level = present->level.level;
        // From level 3 to 5, with a progress present and then the present for level 4, the
        // progress present comes alone, level 4 comes with its present, and announced becomes 4.
        // The check after the loop then announces level 5 without a present.
        if (!present->isProgressReward && announced < level && level <= reached) {
            announceLevel(announced = level, present);
        } else {
            announcePresent(present);
        }
    }
    if (announced < reached) {
        announceLevel(reached, nullptr);
    }
}

/// A level that unlocks nothing has no dialog of its own.
void FarmAnnouncer::announceLevel(int level, const Ref<farm::FarmLevelRewardData>& present) {
    if (!farm::FarmGameConfig::instance().buildingInfo.getAllBuildingsUnlockAtLevel(level).empty()) {
        announce([level, present] {
            // Asked when the dialog opens and not when it is queued, since a lesson may start or
            // end in between.
            const bool onTop = !shell::ITutorialGate::isLessonRunning();
            openDialog(farm::FARM_LEVEL_UP_DIALOG, make<farm::DovizudivFarmLevelUpDialogParam>(level, present, onTop),
                       {.top = onTop});
        });
    } else if (present) {
        // The present must not get lost with the missing level dialog, so it is shown by itself.
        announcePresent(present);
    }
}

void FarmAnnouncer::announcePresent(const Ref<farm::FarmLevelRewardData>& present) {
    announce([present] {
        openDialog(farm::FARM_LEVEL_REWARD_DIALOG, make<farm::DovizudivFarmLevelRewardDialogParam>(present),
                   {.top = !shell::ITutorialGate::isLessonRunning()});
    });
}

// Collections.

void FarmAnnouncer::onItemsFound(events::Event& event) {
    // Finds wait for the same timer as the levels, and announceNews() queues them after the levels
    // and presents.
    _finds.emplace_back(event.data());
    announceSoon();
}

void FarmAnnouncer::onCollectionCompleted(events::Event& event) {
    announce([collection = event.data().asObject<farm::Collection>()] {
        openDialog(farm::COLLECTION_COMPLETED_DIALOG, make<farm::CollectionDialogParams>(collection), {.top = true});
    });
}

void FarmAnnouncer::onCollectionLootbox(events::Event& event) {
    const Ref<farm::Collection> collection = event.data().asObject<farm::Collection>();
    player::RewardResults gains;
    for (const auto& [name, count] : collection->dropData.entries()) {
        // Entries with a count below 1 are left out, and if none remains, no dialog is queued.
        if (count.toInt() >= 1) {
            gains.push_back({.itemName = name, .quantity = count.toInt()});
        }
    }
    if (!gains.empty()) {
        announce(
            [gains] { openDialog(farm::LOOTBOX_REWARD_DIALOG, make<farm::RewardDialogParams>(gains), {.top = true}); });
    }
}

// One after another.

void FarmAnnouncer::announce(std::function<void()> openDialog) {
    _announcements.push_back(std::move(openDialog));
    // Each announcement asks for openNext(), though one call may open several or none. A call that
    // finds the queue empty or a dialog still showing does nothing.
    whenHandIsFree([this] { openNext(); });
}

/// The dialog about a level opens that of its present by itself.
void FarmAnnouncer::onDialogClosed(shell::DialogEvent& event) {
    const Ref<Object> params = event.queueNode->windowParam;
    const auto level = std::dynamic_pointer_cast<farm::DovizudivFarmLevelUpDialogParam>(params);
    // Here openNext() would put the next announcement in the way of the present's dialog. The
    // closing of that dialog brings control back here, and the queue goes on. Other dialogs, also
    // those without parameters, let it go on at once.
    if (!level || !level->rewardDialogParam) {
        openNext();
    }
}

void FarmAnnouncer::openNext() {
    // The loop ends as soon as an opened dialog counts as announcing; an opener that shows nothing
    // lets the next one follow immediately.
    while (!_announcements.empty() && !farm::isAnnouncing()) {
        const std::function<void()> open = std::move(_announcements.front());
        // Removed before it is called, so that an openNext() from within the opener cannot run the
        // same entry twice.
        _announcements.pop_front();
        open();
    }
}

}  // namespace game::screens
