#include "screens/farm/FarmAnnouncer.h"

#include <algorithm>

#include "farm/field/farmStateDialogs.h"
#include "farm/field/scenes/tasks/FieldTaskFinishScanario.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/tasks/FarmGoal.h"
#include "farm/model/user/FarmUser.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "player/dialogs/openDialog.h"
#include "player/events/GameEventsManager.h"
#include "player/tasks/TasksManager.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"
#include "screens/map/StateDialogsHelper.h"
#include "shell/ITutorialGate.h"
#include "ui/dialogs/DialogManager.h"

namespace game::screens {

using farm::FarmGameEvent;
using player::openDialog;

namespace {

constexpr double LEVEL_DIALOG_DELAY = 0.15;

}  // namespace

void FarmAnnouncer::construct() {
    const auto on = [this](events::EventDispatcher& source, const char* type,
                           void (FarmAnnouncer::*handler)(events::Event&)) {
        _listening.push_back(source.listen(type, {this, handler}));
    };
    farm::FarmUser& user = farm::FarmUser::instance();
    on(user, FarmGameEvent::LEVEL_CHANGED, &FarmAnnouncer::onLevelChanged);
    on(user, FarmGameEvent::LEVEL_REWARD, &FarmAnnouncer::onLevelReward);
    on(user, FarmGameEvent::ITEMS_FOUND, &FarmAnnouncer::onItemsFound);
    on(user, FarmGameEvent::COLLECTION_COMPLETED, &FarmAnnouncer::onCollectionCompleted);
    on(user, FarmGameEvent::COLLECTION_LOOTBOX, &FarmAnnouncer::onCollectionLootbox);
    on(player::User::instance().tasks(), player::UserEvent::TASK_COMPLETED, &FarmAnnouncer::onTaskCompleted);
    on(player::User::instance().events(), player::UserEvent::TASK_COMPLETED, &FarmAnnouncer::onEventsCompleted);
}

void FarmAnnouncer::dispose() {
    _listening.clear();
    tween::Tweens::killTweensOf(this);
}

// Tasks and live events.

void FarmAnnouncer::onTaskCompleted(events::Event& event) {
    const Ref<player::UserTask> task = event.data()[0].asObject<player::UserTask>();
    const auto isBuilding = [](const player::TaskDataGoal& goal) { return goal.type == farm::FarmGoal::ON_FIELD; };
    if (task->counters().empty()) {
        return;
    }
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
    StateDialogsHelper::getInstance().showEventsRewardDialog();
}

// Farm levels.

void FarmAnnouncer::onLevelChanged(events::Event& /*event*/) {
    if (!_isRewardPending && !_isShowLevelUpDialog) {
        _levelUpAlone = tween::Delayed::call(LEVEL_DIALOG_DELAY, this, [this] { showLevelDialogs(nullptr); });
    }
    _isShowLevelUpDialog = true;
}

void FarmAnnouncer::onLevelReward(events::Event& event) {
    _isRewardPending = true;
    _levelUpAlone.kill();
    tween::Delayed::call(LEVEL_DIALOG_DELAY, this, [this, reward = event.data().asObject<farm::FarmLevelRewardData>()] {
        _isRewardPending = false;
        showLevelDialogs(reward);
    });
}

void FarmAnnouncer::showLevelDialogs(const Ref<farm::FarmLevelRewardData>& reward) {
    const bool onTop = !shell::ITutorialGate::isLessonRunning();
    const int level = farm::FarmUser::instance().level();
    if (std::exchange(_isShowLevelUpDialog, false) &&
        !farm::FarmGameConfig::instance().buildingInfo.getAllBuildingsUnlockAtLevel(level).empty()) {
        openDialog(farm::FARM_LEVEL_UP_DIALOG, make<farm::DovizudivFarmLevelUpDialogParam>(level, reward, onTop),
                   {.top = onTop});
    } else if (reward) {
        openDialog(farm::FARM_LEVEL_REWARD_DIALOG, make<farm::DovizudivFarmLevelRewardDialogParam>(reward),
                   {.top = onTop});
    }
}

// Collections.

void FarmAnnouncer::onItemsFound(events::Event& event) {
    openDialog(farm::ITEMS_FOUND_DIALOG, make<farm::ItemsFoundDialogParams>(event.data()), {.top = true});
}

void FarmAnnouncer::onCollectionCompleted(events::Event& event) {
    openDialog(farm::COLLECTION_COMPLETED_DIALOG,
               make<farm::CollectionDialogParams>(event.data().asObject<farm::Collection>()), {.top = true});
}

void FarmAnnouncer::onCollectionLootbox(events::Event& event) {
    const Ref<farm::Collection> collection = event.data().asObject<farm::Collection>();
    player::RewardResults gains;
    for (const auto& [name, count] : collection->dropData.entries()) {
        if (count.toInt() >= 1) {
            gains.push_back({.itemName = name, .quantity = count.toInt()});
        }
    }
    if (!gains.empty()) {
        openDialog(farm::LOOTBOX_REWARD_DIALOG, make<farm::RewardDialogParams>(std::move(gains)), {.top = true});
    }
}

}  // namespace game::screens
