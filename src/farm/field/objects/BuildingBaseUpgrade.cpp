// The part of BuildingBase that builds and upgrades.

#include "farm/field/BuilderField.h"
#include "farm/field/BuilderState.h"
#include "farm/field/farmDialogs.h"
#include "farm/field/objects/BuildingBase.h"
#include "farm/field/scenes/upgradeScenes.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/commands/BuildingCommands.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/notifications/FarmNotificationsModule.h"
#include "farm/model/statistics/FarmSessionManagerModule.h"
#include "farm/model/user/FarmUser.h"
#include "player/M3Repository.h"
#include "player/UIEvent.h"
#include "player/analytics/session/SessionManager.h"
#include "player/dialogs/missingItemDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/rewards/RewardManager.h"
#include "player/triggers/TriggerManager.h"
#include "services/text/T.h"
#include "widgets/farm/UIMessage.h"

namespace game::farm {

using player::RewardManager;

// The order of the tests decides what a click means: a running upgrade offers a boost, a finished
// one plays its closing scene, and the buy dialog comes only after both. The remaining branches
// explain why no upgrade is possible. True is returned only when the buy dialog was opened.
bool BuildingBase::uiUpgradeClick() {
    if (isLocked()) {
        return false;
    }
    // Null at the last stage. The branches below that dereference it come after the test for null.
    const BuildingDO* const next = info().upgradeDO;
    if (isUpgrading() && timeRemain() > 0) {
        player::openDialog(BUILD_BOOST_DIALOG, make<MetagameBuildingDialogParams>(refTo(this)), {.top = true});
    } else if (isJobFinished()) {
        builderState()->animations().add(make<UpgradeFinishTileScanario>(refTo(this)));
    } else if (canUpgrade()) {
        player::openDialog(BUILD_BUY_DIALOG, make<MetagameBuildingDialogParams>(refTo(this)), {.top = true});
        return true;
    } else if (!next) {
        widgets::UIMessage::showInTheMiddle(services::T::domainText("builder", "maximum_level"));
    } else if (!availableFarmLevel()) {
        showRequiredFarmLevel();
    } else {
        // The farm level was ruled out just above, so what is lacking here is some other
        // requirement of the next stage.
        builderState()->showLockDialog(next->requirements);
    }
    return false;
}

void BuildingBase::showRequiredFarmLevel() const {
    // Dereferenced without a test, so call this only when a next stage exists, as uiUpgradeClick
    // does.
    const BuildingDO& next = *info().upgradeDO;
    const int level = RewardManager::getRequirementQuantity(next.reward, FarmAction::CREATE, "farmLevel");
    player::openDialog(player::LACKS_FARM_LEVEL_DIALOG,
                       make<player::FarmLevelDialogParams>(
                           level, FarmGameConfig::instance().buildingInfo.getUpgradeTitle(next, false)),
                       {.top = true});
}

// Beginning.

void BuildingBase::startBuild() {
    if (isLocked() || isUpgrading() || !info().upgradeDO) {
        return;
    }
    FarmSessionManagerModule::getInstance().farmMoneySpentDetails(
        info().name, RewardManager::getRequirementQuantity(info().upgradeDO->reward, FarmAction::CREATE, "farmMoney"));
    // Locked before the scene is queued, so a second startBuild during the animation returns at
    // the guard above. The command itself isn't sent here: it waits for the scene and for any
    // speech that the trigger brings up.
    lock();
    playBuildSound();
    builderState()->animations().add(make<UpgradeStartScanario>(refTo(this)));
}

// The scene takes time, so the building may have been disposed or may have lost its next stage by
// now; both are tested again.
void BuildingBase::upgradeStartScenarioComplete() {
    if (disposed() || !info().upgradeDO) {
        return;
    }
    events::EventDispatcher& dispatcher = player::M3Repository::getInstance().eventDispatcher();
    // The listeners are added before the trigger is dispatched, because the answer may come during
    // the dispatch itself. Either event leads to the same handler.
    for (const char* type : {player::UIEvent::NO_SPEECH_TRIGGERED, player::UIEvent::EMPTY_SCENARIO}) {
        _awaitingSpeech.push_back(dispatcher.listen(type, {this, &BuildingBase::speechCompleteHandler}));
    }
    player::TriggerManager::getInstance().dispatchTrigger("beforeUpgrade", info().upgradeDO->name);
}

// Goes on only when this building still waits, its state is the current one and no scene is left
// to play. Otherwise the listeners stay, and a later event tries again.
void BuildingBase::speechCompleteHandler(events::Event& /*event*/) {
    const BuilderState* const state = builderState();
    if (!_awaitingSpeech.empty() && state && state == BuilderState::instance() &&
        state->animations().isEmptyScenario()) {
        // Emptied before sending, so that the second of the two events finds nothing awaited and
        // the start command isn't sent twice.
        _awaitingSpeech.clear();
        sendBuldStart();
    }
}

void BuildingBase::sendBuldStart() {
    constexpr int NOTIFICATION_LAG = 3;
    // A fake building is known to the server by no id, so the command carries none and names the
    // building's own record. A real one sends its id and the stage to build.
    const auto command =
        isFake() ? make<MethodBuildStart>(std::nullopt, info()) : make<MethodBuildStart>(id(), *info().upgradeDO);
    send(command, [this] {
        // With no time left on record, the length of the next stage stands in, or 0 without one. A
        // stage of 60 seconds with timeRemain() at 0 gives a notification after 60 + 3 = 63
        // seconds.
        const int seconds = timeRemain() != 0 ? timeRemain() : info().upgradeDO ? info().upgradeDO->stageLength : 0;
        FarmNotificationsModule::instance().buildAdd(info(), seconds + NOTIFICATION_LAG);
    });
}

// Speeding up.

bool BuildingBase::uiBoostBuild(bool tutorial) {
    if (!isUpgrading() || isJobFinished()) {
        return false;
    }
    // The price grows from the time left. The same multiplier goes into the check, the reported
    // price and the command, so that the three agree.
    const int multiplier = FarmGameConfig::instance().buildingTimePrice.calculatePriceMultiplier(timeRemain());
    if (!tutorial && !RewardManager::getInstance().checkRewardRequirements(
                         data().upgradeInfo->boostReward(), FarmAction::BOOST, nullptr, true, multiplier)) {
        return false;
    }
    boostBuild(multiplier, tutorial);
    return true;
}

// The spent coins are reported when the command goes out, but the speed-up statistics and the
// events wait for the reply. The price is captured by value, so the callback reports what was
// computed before the boost.
void BuildingBase::boostBuild(int multiplier, bool tutorial) {
    if (isLocked()) {
        return;
    }
    const int price = RewardManager::getRequirementQuantity(data().upgradeInfo->boostReward(), FarmAction::BOOST,
                                                            "coins", static_cast<float>(multiplier));
    player::SessionManager::coinsSpentDetails("boost_build_" + info().name, price);
    send(make<MethodBuildBoost>(id(), multiplier, tutorial), [this, price] {
        FarmSessionManagerModule::getInstance().onSpeedUp(info().name, price);
        dispatchBoosted();
    });
}

bool BuildingBase::useBoostBuild(const std::string& resourceName) {
    // Made before the guard because isBoosterInUse needs the command to judge by.
    const auto command = make<MethodBuildUseBoost>(id(), resourceName);
    if (isLocked() || isBoosterInUse(*command)) {
        return false;
    }
    send(command, [this] { dispatchBoosted(); });
    return true;
}

void BuildingBase::dispatchBoosted() const {
    // One event for listeners interested in buildings, one for those interested in any boost; both
    // carry the tag.
    for (const char* type : {FarmGameEvent::BLD_BOOSTED, FarmGameEvent::ANY_BOOSTED}) {
        FarmUser::instance().dispatchEvent(FarmGameEvent(type, info().tag));
    }
}

// Finishing.

void BuildingBase::onUpgradeFinished() {
    FarmNotificationsModule::instance().buildRemove(info().name);
    if (_scaffold) {
        _scaffold->finished(true);
    }
}

void BuildingBase::finishBuild() {
    if (isLocked()) {
        return;
    }
    disposeUI();
    lock();
    // Without a scaffold, onScaffoldFallen sends the finish command within this call. The
    // reference and the scene queue are therefore taken first, as the last line still needs them
    // afterwards.
    const Ref<BuildingBase> keptAlive = refTo(this);
    AnimationScenarioManager& scenes = builderState()->animations();
    // Set before either path can reach onScaffoldFallen, which does nothing while this is false.
    _isFinishPending = true;
    // The member is emptied before the animation starts, so onUpgradeFinished no longer finds this
    // scaffold.
    if (const Ref<DiderScaffoldController> scaffold = std::exchange(_scaffold, nullptr)) {
        scaffold->playDestroyAnimation({this, &BuildingBase::onScaffoldFallen});
    } else {
        onScaffoldFallen();
    }
    scenes.add(make<UpgradeFinishScanario>(keptAlive));
}

void BuildingBase::onScaffoldFallen() {
    // Reads and clears the flag in one step, so a repeated callback can't send the finish command
    // twice.
    if (std::exchange(_isFinishPending, false)) {
        finishBuildInternal();
    }
}

Ref<net::Method> BuildingBase::createFinishCommand() const {
    return make<MethodBuildFinish>(id());
}

void BuildingBase::finishBuildInternal() {
    // Shown before the command goes out, while info() still describes the stage before the upgrade
    // and upgradeDO the one being completed.
    showFinishRewards();
    send(createFinishCommand(), {}, [this] {
        if (!disposed()) {  // the construction still waits, so it gets its overlay and its scaffold back
            setAlpha(1);
            initUI();
            change();
        }
    });
    playSound("final_building");
}

void BuildingBase::showFinishRewards() {
    if (info().upgradeDO) {
        const auto collected = make<ResourceCollectData>(refTo(this), std::vector{info().upgradeDO->reward});
        FarmUser::instance().dispatchEvent(FarmGameEvent(FarmGameEvent::FIELD_RESOURCE_COLLECT, collected));
    }
}

}  // namespace game::farm
