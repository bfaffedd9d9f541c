/*
 * Chooses the tile that fits a farm task's state and fills it. create() picks the class; each
 * updateView() first runs the base version for icon, texts, rewards and count, then adds its own
 * buttons, prices or timer. Clicks are passed to TasksHelper, which starts, speeds up or completes
 * the task. Tiles with a timer redraw on each tick and boost, while a done task without a button
 * goes through tickOff() and reports its completion after the rewards have landed.
 */
#include "dialogs/farm/main/tasks/taskTiles.h"

#include <fmt/format.h>

#include "dialogs/farm/common/DovizudivUpgradeDescriptionHelper.h"
#include "dialogs/farm/main/DovizudivMetagameMainDialog.h"
#include "farm/field/BuilderField.h"
#include "farm/field/objects/BuildingBase.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/statistics/CategoryMetagame.h"
#include "farm/model/tasks/FarmGoal.h"
#include "farm/model/tasks/FarmTasksHelper.h"
#include "farm/model/user/FarmUser.h"
#include "player/rewards/RewardManager.h"
#include "player/tasks/TasksHelper.h"
#include "services/text/T.h"
#include "shell/Ticker.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

using farm::CategoryMetagame;
using farm::FarmUser;
using player::TasksHelper;
using player::UserTask;
using services::T;

namespace {

/// The building of the task's last building goal, while it is being upgraded; else null.
Ref<farm::FarmBuilding> upgradingBuildingOf(const UserTask& task) {
    Ref<farm::FarmBuilding> building;
    for (const player::UserTaskCounter& counter : task.counters()) {
        if (counter.config.type == farm::FarmGoal::ON_FIELD) {
            // A later goal replaces an earlier one, even with null, so of two building goals only
            // the second one's upgrade counts.
            building = FarmUser::instance().getFarmBuildingByTag(counter.config.name);
        }
    }
    return building && building->upgradeInfo ? building : nullptr;
}

/// What a building goal makes the player buy: the next level of the building, or an animal. May be null.
const farm::BuildingDO* purchaseOf(const player::TaskDataGoal& goal) {
    // With no field, no placed building or no further level for it, the search goes on in the
    // config below.
    const farm::BuilderField* const field = farm::BuilderField::instance();
    const auto placed = field ? field->getObjectAs<farm::BuildingBase>(farm::TagSelector{goal.name}) : nullptr;
    if (placed && placed->info().upgradeDO) {
        return placed->info().upgradeDO;
    }
    // Only entries of this class count here, so a goal for any other building that is not on the
    // field gives null, and the tile shows no price for it.
    for (const farm::BuildingDO* info : farm::FarmGameConfig::instance().buildingInfo.getAllBuildingsByTag(goal.name)) {
        if (info->params.getParam("className").asString() == "CowshedAnimal") {
            return info;
        }
    }
    return nullptr;
}

// Drops items without a positive quantity: finish rewards of 50 and 0 give one entry. If none is
// left, showRewards() hides its title and a done task has no flights.
player::Rewards gainsOf(const player::TaskData& task) {
    player::Rewards gains;
    for (const player::RewardItem& item : task.reward.items(player::RewardAction::FINISH)) {
        if (item.q > 0) {
            gains.push_back({.name = item.itemName, .count = item.q});
        }
    }
    return gains;
}

}  // namespace

// The order of the tests matters. A finished task comes first, so that a job still running in one
// of its buildings cannot give it a timer; a running contract for the wanted good comes before an
// upgrade.
Ref<MetagameTaskBaseTile> MetagameTaskBaseTile::create(const Ref<UserTask>& task, DovizudivMetagameMainDialog& dialog) {
    if (task->completed() || task->availableToShowCompleteBtn) {
        return make<MetagameTaskCompleteTile>(task, dialog);
    }
    // The contract tile's constructor dereferences the factory's active contract, so it must be
    // built right after this lookup, while that contract is there.
    if (const Ref<farm::FarmBuilding> factory = MetagameTaskContractProgressTile::getContractFactory(*task)) {
        return make<MetagameTaskContractProgressTile>(task, factory);
    }
    // An upgrade gives a timer only to a task in progress; before that, the task keeps its start
    // button.
    const Ref<farm::FarmBuilding> building = task->inProgress() ? upgradingBuildingOf(*task) : nullptr;
    if (building) {
        return make<MetagameTaskProgressTile>(task, building);
    }
    return make<MetagameTaskTile>(task);  // also while only goods are being made that the task asks for later
}

void MetagameTaskBaseTile::updateView() {
    const player::TaskData& config = *_userTask->config;
    // Icon and count both come from this one counter, so they agree. Without it they show the task
    // as a whole.
    const player::UserTaskCounter* const good = wantedGood();
    good ? showIconOf(good->config.name) : showIcon(DovizudivUpgradeDescriptionHelper::getTaskIcon(config));
    showChapter(config.descr.empty() ? "" : T::text(config.descr));
    showRewards(gainsOf(config));
    _tfDescr->setText(DovizudivUpgradeDescriptionHelper::getTaskTile(config));
    const int count = good ? good->value : _userTask->countCurrent();
    const int needed = good ? good->config.value : _userTask->countNeed();
    // A need of one hides the count: 3 of 5 reads "3/5", while 0 of 1 shows nothing.
    setTfObjectText(getTextField("tfCount"), fmt::format("{}/{}", count, needed), needed > 1);
}

const player::UserTaskCounter* MetagameTaskBaseTile::wantedGood() const {
    // A task with a single counter gives null and keeps its own icon and total. So does one whose
    // open counter is not for production, or that has no open counter left.
    const player::UserTaskCounter* const open = _userTask->counters().size() > 1 ? _userTask->openCounter() : nullptr;
    return open && farm::FarmGoal::isProduction(open->config) ? open : nullptr;
}

// The open task.

const ClassInfo& MetagameTaskTile::info() {
    static const ClassInfo info = ClassInfo::of<MetagameTaskTile, TaskRowTile>("dialogs.MetagameTaskTile")
                                      .bind(&MetagameTaskTile::_requiredCouns, "BlockRequiredBuild_2")
                                      .bind(&MetagameTaskTile::_buttonBuildStars, "ButtonBuild")
                                      .bind(&MetagameTaskTile::_buttonBuild, "ButtonGo")
                                      .bind(&MetagameTaskTile::_priceOfGo, "ButtonGo.Price");
    return info;
}

void MetagameTaskTile::updateView() {
    MetagameTaskBaseTile::updateView();
    setRequirementsBuild();
    // Must follow setRequirementsBuild(), which decides whether the price shows. A visible price
    // takes the place of the label; otherwise the label depends on whether the product can be
    // collected.
    _buttonBuild->setLabel(_priceOfGo->visible() ? ""
                           : isProductReady()    ? T::domainText("common", "get")
                                                 : T::domainText("builder", "task_start"));
    _requiredCouns->touchable = false;  // it lies over the button
    // Both buttons do the same, and only one of them is visible at a time.
    ui::whenClicked(this, _buttonBuild, [this] { onBuyClick(); });
    ui::whenClicked(this, _buttonBuildStars, [this] { onBuyClick(); });
}

bool MetagameTaskTile::isProductReady() const {
    const farm::BuilderField* const field = farm::BuilderField::instance();
    const player::UserTaskCounter* const open = _userTask->openCounter();
    // Without a field or an open counter the answer is false, and the button keeps its start
    // label.
    return field && open && field->getObject(farm::FactoryActiveContractSelector{open->config.name, true});
}

void MetagameTaskTile::setRequirementsBuild() const {
    // All three are cleared first, because the loop leaves them alone when the task has nothing to
    // buy, and their visibility is read afterwards.
    _requiredCouns->reset();
    _priceOfGo->reset();
    _buttonBuildStars->reset();
    for (const player::UserTaskCounter& counter : _userTask->counters()) {
        const bool isBuilding = counter.config.type == farm::FarmGoal::ON_FIELD;
        if (const farm::BuildingDO* const purchase = isBuilding ? purchaseOf(counter.config) : nullptr) {
            // Stars decide where the farm money is shown: a purchase for 3 stars and 100 money
            // puts the 100 in _requiredCouns, one for 100 money alone puts it on _priceOfGo.
            const bool costsStars = player::RewardManager::existRequirement(purchase->reward, farm::FarmAction::CREATE,
                                                                            player::RewardNames::FARM_STARS);
            showCreateCosts(purchase->reward, costsStars ? *_requiredCouns : *_priceOfGo, *_buttonBuildStars);
        }
    }
    // Comes after the loop, since only then is it settled whether the star button shows.
    _buttonBuild->setVisible(!_buttonBuildStars->visible());
}

void MetagameTaskTile::onBuyClick() {
    CategoryMetagame::trackDialog("TaskStartClick");
    TasksHelper::getInstance().startTask(*_userTask);
}

// The task in progress.

const ClassInfo& MetagameTaskProgressTile::info() {
    static const ClassInfo info =
        ClassInfo::of<MetagameTaskProgressTile, TaskRowTile>("dialogs.MetagameTaskProgressTile")
            .bind(&MetagameTaskProgressTile::_boost, "BlockBoost")
            .bind(&MetagameTaskProgressTile::_progress, "TimerProgress");
    return info;
}

void MetagameTaskProgressTile::updateView() {
    MetagameTaskBaseTile::updateView();
    // Replaces the task's text that the base has just set, so it must come after that call.
    _tfDescr->setText(description());
    // The first fill is not animated; later ticks and boosts are.
    updateTime(false);
    _boost->updateBoost(boostItems(), timeRemain());
    ui::whenClicked(this, _boost, [this] { onBuyClick(); });
    _listeners.push_back(
        FarmUser::instance().listen(farm::FarmGameEvent::BLD_BOOSTED, {this, &MetagameTaskProgressTile::onBoosted}));
    _listeners.push_back(shell::Ticker::getInstance().listenSec1({this, &MetagameTaskProgressTile::onTick}));
}

void MetagameTaskProgressTile::dispose() {
    // Dropping the holds ends the subscriptions before the base is torn down.
    _listeners.clear();
    MetagameTaskBaseTile::dispose();
}

std::string MetagameTaskProgressTile::description() const {
    return T::domainText("main_dialog", "description_speed_up");
}

void MetagameTaskProgressTile::onTick(float /*milliseconds*/) {
    if (!disposed()) {
        updateTime(true);
    }
}

// Time, length and price are virtual and read afresh on each call, so the contract tile reuses
// this with its contract's values, and the price follows the remaining time.
void MetagameTaskProgressTile::updateTime(bool animate) const {
    _progress->show(timeRemain(), stageLength(), animate);
    _boost->setPrice(speedUpPrice());
}

// A boost changes the remaining time, so the boost items are refreshed too, which a plain tick
// does not do. The event is not examined: a boost elsewhere just redraws this tile.
void MetagameTaskProgressTile::onBoosted(events::Event& /*event*/) {
    if (!disposed()) {
        _boost->updateBoost(boostItems(), timeRemain());
        updateTime(true);
    }
}

void MetagameTaskProgressTile::onBuyClick() {
    CategoryMetagame::trackDialog("TaskSpeedUpClick");
    TasksHelper::getInstance().speedUpTask(*_userTask);
}

Ref<farm::FarmBuilding> MetagameTaskContractProgressTile::getContractFactory(const UserTask& task) {
    // Only the open counter is asked. A good that the task wants later does not count, even if a
    // factory is making it.
    const player::UserTaskCounter* const open = task.openCounter();
    return open && farm::FarmGoal::isProduction(open->config)
               ? farm::FarmTasksHelper::activeContractBuilding(open->config.name)
               : nullptr;
}

/// Of this contract. The task's own price is that of the last of its goods that are being made.
int MetagameTaskContractProgressTile::speedUpPrice() const {
    return farm::FarmGameConfig::instance().contractTimePrice.boostPrice(timeRemain(),
                                                                         _currentContract.contract->boostReward());
}

std::string MetagameTaskContractProgressTile::description() const {
    const farm::ContractData* const kind = _currentContract.contract;
    return T::domainText("main_dialog", "contract_speed_up", {{kind ? kind->titleWithCount() : ""}});
}

void MetagameTaskContractProgressTile::onTick(float milliseconds) {
    const farm::Contract* const running = _building->params.activeContract();
    // The kind alone is not enough, as the same product may be started again: if one job ends at
    // 1000 and the next at 1600, only the end time tells them apart. _currentContract is a copy,
    // so it keeps the values from the tile's creation. An idle factory also leads to the event.
    if (running && running->contract == _currentContract.contract && running->endTime == _currentContract.endTime) {
        MetagameTaskProgressTile::onTick(milliseconds);
    } else {
        dispatchEventWith(UPDATE_TILE);
    }
}

// The task that is done.

void MetagameTaskCompleteTile::updateView() {
    MetagameTaskBaseTile::updateView();
    ui::UIButton& buttonEnd = *getButtonBuy();
    buttonEnd.setLabel(T::domainText("builder", "task_end"));
    buttonEnd.setVisible(_userTask->availableToShowCompleteBtn);
    // Puts the clip in its unticked state, which stays until the tick plays or the button is used.
    showEmptyCheck();
    if (buttonEnd.visible()) {
        ui::whenClicked(this, &buttonEnd, [this] { onCompleteClick(); });
    } else {
        // The flights come from the rewards that the base updateView() has shown. Payment follows,
        // since sendComplete() is not called before the landing.
        tickOff(rewardFlights(), Payment::Follows, _dialog);
    }
}

// This way skips the tick and completeShowRewards(): the task is completed at once and the window
// closes.
void MetagameTaskCompleteTile::onCompleteClick() {
    CategoryMetagame::trackDialog("TaskCompleteClick");
    TasksHelper::getInstance().completeTask(*_userTask);
    ui::DialogManager::getInstance().closeWindow(farm::META_MAIN_DIALOG.id);
}

void MetagameTaskCompleteTile::completeShowRewards() {
    const FarmUser& user = FarmUser::instance();
    const player::RewardData& reward = _userTask->config->reward;
    const int xp = player::RewardManager::getRewardQuantity(reward, player::RewardAction::FINISH, "xp");
    // Must run before sendComplete(), while the user's xp still lacks the reward: with 120 xp and
    // a reward of 30, the bar goes from 120 to 150.
    _dialog.getProgressBar().setReward(
        make<farm::FarmLevelRewardData>(user.nextLevelDO(), reward, true, user.xp(), user.xp() + xp));
    MetagameTaskBaseTile::completeShowRewards();
    _dialog.closeIfAsked();  // before the next tasks come, whose lesson then opens the dialog again
    _userTask->sendComplete();
}

}  // namespace game::dialogs
