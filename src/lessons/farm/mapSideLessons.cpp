/*
 * Decides when the player is led to the farm, and by which way. One lesson answers a state request
 * with a request for the farm; the other two share a run on the map. For these, a start dialog
 * that opens, or the event that none will be shown, leads to canStart(), which checks the common
 * conditions and then the lesson's isDue(). handlerStartTutorial() then ends the waiting, locks
 * and removes the dialogs, and starts the lesson after a short pause. What must outlast a session
 * is kept in the saved completion and in the "activated" flag of the user's parameters.
 */
#include "lessons/farm/mapSideLessons.h"

#include "farm/field/farmStateDialogs.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/tasks/FarmTaskManagerModule.h"
#include "farm/model/user/FarmUser.h"
#include "flow/StateManager.h"
#include "flow/tutorial/TutorialEvent.h"
#include "lessons/farm/metaUtils.h"
#include "net/ApiConnector.h"
#include "platform/util/Cc.h"
#include "player/analytics/vocabulary/CategoryTutorial.h"
#include "player/dialogs/ILevelState.h"
#include "player/tasks/TasksManager.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "screens/map/MapState.h"
#include "screens/map/menu/MapMenu.h"
#include "shell/ITutorialGate.h"
#include "shell/states/StateIds.h"

namespace game::lessons {

using farm::FarmGameConfig;
using farm::FarmUser;
using shell::DialogEvent;
using shell::StateIds;
using ui::DialogManager;

namespace {

int currentLevel() {
    return player::M3User::instance().findLastLevel();
}

/// The price of the cheapest building that a task waits for; 0 where none costs stars.
int getMinNeedStars() {
    return player::User::instance().tasks().getModule<farm::FarmTaskManagerModule>()->getNeedStarsForTasks();
}

// A price of 0 must not count as reached, or a player without stars would pass with 0 >= 0. With
// the cheapest building at 3 stars, 2 are too few and 3 are enough.
bool hasStarsForATask() {
    return getMinNeedStars() > 0 && FarmUser::instance().farmStars() >= getMinNeedStars();
}

}  // namespace

// The way from a level.

void MetaTutorialStartSteps::subscribe() {
    // Comes before the checks, so that the level is set for players who have finished the lesson
    // too.
    FarmGameConfig::instance().setOpenMetaLevel(tutorialData().level);
    // A player who is already at `maxLevel` has outgrown the lesson, which is then marked as done
    // without having run.
    if (!isStepCompete() && currentLevel() >= stepData().maxLevel) {
        saveStepCompete();
    }
    TutorialMetaSteps::subscribe();
}

// Being on the farm completes the lesson, whichever way led there. With `startImmediately` it
// stays open, and so can come at each start of the game until `maxLevel` is reached.
void MetaTutorialStartSteps::metagameStateHandler() {
    if (!stepData().startImmediately) {
        saveStepCompete();
    }
}

std::optional<flow::StateEvent> MetaTutorialStartSteps::wantStartImmediately(const flow::StateEvent& request) {
    // No current state means that the game is about to show its first screen. In the other case
    // the request must be for the map, out of a level.
    const bool isMoment = stepData().startImmediately ? !flow::StateManager::getInstance().currentState()
                                                      : defaultStartAvailable(request.stateId);
    if (!isMoment || !net::ApiConnector::getInstance().online() || !FarmUser::instance().loaded() || isStepCompete() ||
        !levelAvailable()) {
        return std::nullopt;
    }
    Cc::log("TutorialConstructor.startMetaEvent()");
    player::CategoryTutorial::sendMetaEvent(stepData().tutorialType, 0, "MetaStart");
    // The request's data travels on to the farm, so nothing that came with the replaced request is
    // lost.
    return flow::StateEvent(flow::StateEvent::REQUEST_STATE, StateIds::FARM, request.stateData);
}

// Both ends are excluded: with `level` 10 and `maxLevel` 20, the player has to be at 11 to 19.
bool MetaTutorialStartSteps::levelAvailable() const {
    return currentLevel() > tutorialData().level && currentLevel() < stepData().maxLevel;
}

// Here the lower end is included, as this is the level being left: 10 to 19 in the same example.
// Someone who leaves level 10 without getting past it is still at 10, and fails in
// levelAvailable().
bool MetaTutorialStartSteps::defaultStartAvailable(std::string_view stateId) const {
    const player::ILevelState* const played = player::ILevelState::current();
    return stateId == StateIds::MAP && played && played->getLevel() >= tutorialData().level &&
           played->getLevel() < stepData().maxLevel;
}

// The way from the map.

void MetaTutorialMapSteps::subscribe() {
    TutorialMapDialogSteps::subscribe();
    _waiting.on(ed(), flow::TutorialEvent::DISABLE_SHOW_START_DIALOG, [this] { disableShowStartDialogHandler(); });
}

// isDue() stands last because it reads the farm's user, who has to be loaded by then.
bool MetaTutorialMapSteps::canStart() const {
    return shownMap() && !isStepCompete() && !shell::ITutorialGate::isLessonRunning() &&
           FarmUser::instance().loaded() && isDue();
}

void MetaTutorialMapSteps::openDialogHandler(const QueueNode& queueNode) {
    if (std::ranges::count(START_DIALOGS, queueNode.windowName) > 0 && canStart()) {
        // Hidden at once, so that the start dialog isn't seen before removeDialogs() takes it
        // away.
        DialogManager::getInstance().getWindow(queueNode.windowName)->updateVisibility(false);
        handlerStartTutorial();
    }
}

void MetaTutorialMapSteps::disableShowStartDialogHandler() {
    if (!canStart()) {
        return;
    }
    dispatchPrepeare();  // so that no other lesson starts meanwhile
    // There is no start dialog to replace here, so the lesson waits until the others are gone. The
    // listener precedes the check, so an answer that comes right away isn't missed.
    _waiting.on(ed(), DialogEvent::EMPTY_DIALOGS, [this] { handlerStartTutorial(); });
    DialogManager::getInstance().checkDialogsEmpty();
}

void MetaTutorialMapSteps::handlerStartTutorial() {
    DialogManager& dialogs = DialogManager::getInstance();
    // Ends both triggers, so that a second one can't start another run.
    _waiting.clear();
    _running.hold(dialogs.lockAddDialogs());
    _waitScreen = dialogs.showWaitScreen(shell::WaitScreen::Invisible);
    // Frees the screen if the run ends within the 0.1 seconds before the timer does it.
    _running.hold(Hold([this] { _waitScreen.release(); }));
    prepare();
    removeDialogs();
    _running.after(0.1, [this] {
        _waitScreen.release();
        // The second pass takes whatever dialog has turned up during the pause.
        removeDialogs();
        startTutorial();
    });
}

void MetaTutorialMapSteps::addHandlers() {
    onDialog(_running, DialogEvent::CREATE_DIALOG, [this](const QueueNode& node) {
        if (node.windowName == farm::META_OFFLINE_DIALOG.id) {
            next();
        }
    });
}

// Saves no completion here, unlike skipTutorial(), so "metaConversion" can come again after a
// visit to the farm.
void MetaTutorialMapSteps::onStateRequest() {
    analyticsSendDoneStep();
    clean();
}

void MetaTutorialMapSteps::skipTutorial() {
    saveStepCompete();
    TutorialMapDialogSteps::skipTutorial();
}

Ref<flow::TutorialActionItem> MetaTutorialMapSteps::getAction(const player::TutorialActionsData& actionsData) {
    if (actionsData.actionType != "actionMetaComeback" && actionsData.actionType != "actionMetaConversion") {
        return nullptr;
    }
    const Ref<ui::UIButton> button = refTo(shownMap()->menu().getMetaButton());
    // The delays match the helpers by position: 0.1 for the hole, 0.6 for the arrow, 0.9 for the
    // message. The last two helpers have none of their own.
    return itemFactory(actionsData,
                       {make<DrawBlockerCircleForMetaButtonUtill>(button, true), make<flow::ArrowUtil>(button),
                        make<MetaDialogUtil>([button] { return button; }), make<SkipSettingsUtill>(),
                        make<MapAnalyticsSendStartStepUtil>()},
                       {0.1, 0.6, 0.9});
}

// The first time.

void MetaTutorialConversionSteps::subscribe() {
    const std::string& name = bildingData(stepData()).name;
    _mainBuilding = FarmGameConfig::instance().buildingInfo.getByName(name);
    // A wrong name in the record stops here, since isDue() uses the building without a check.
    if (!_mainBuilding) {
        throw std::invalid_argument("The farm has no building " + name);
    }
    MetaTutorialMapSteps::subscribe();
    FarmGameConfig::instance().setOpenMetaLevel(tutorialData().level);
}

// For a record that names a building at level 1, the lesson is due while there is none, or while
// it stands at level 1 with no upgrade begun. A running upgrade or level 2 ends that.
bool MetaTutorialConversionSteps::isDue() const {
    const Ref<farm::FarmBuilding> built = FarmUser::instance().getFarmBuildingByTag(_mainBuilding->tag);
    return tutorialData().level < currentLevel() &&
           (!built || (built->info->level == _mainBuilding->level && !built->upgradeInfo));
}

// Coming back.

void MetaTutorialComebackSteps::subscribe() {
    if (isStepCompete()) {
        return;
    }
    MetaTutorialMapSteps::subscribe();
    FarmUser& user = FarmUser::instance();
    for (const char* const type : {farm::FarmGameEvent::EN_UPDATED, farm::FarmGameEvent::EN_CREATED}) {
        _waiting.on(user, type, [this] {
            // With the cheapest task at 5 stars, a player left with 3 after building is marked.
            // Where no task costs stars the minimum is 0, and nobody is.
            if (!activated() && FarmUser::instance().farmStars() < getMinNeedStars()) {
                setActivated(true);
            }
        });
    }
    _waiting.on(user, farm::FarmGameEvent::FARM_STARS_CHANGED, [this] {
        // Enough stars while the farm is open means that the player needs no leading back, so the
        // mark goes. Stars earned elsewhere leave it, and that is what makes the lesson due on the
        // map.
        if (farm::BuilderState::instance() && activated() && hasStarsForATask()) {
            setActivated(false);
        }
    });
}

bool MetaTutorialComebackSteps::isDue() const {
    return activated() && hasStarsForATask();
}

void MetaTutorialComebackSteps::handlerStartTutorial() {
    // Saved before the run rather than after it, so that a lesson broken off halfway doesn't come
    // back.
    saveStepCompete();
    MetaTutorialMapSteps::handlerStartTutorial();
}

bool MetaTutorialComebackSteps::activated() const {
    const auto* const progress = player::User::instance().tutorial().params.getUserParamData(stepData().tutorialType);
    return progress && progress->activated;
}

void MetaTutorialComebackSteps::setActivated(bool value) const {
    player::UserTutorialParams& params = player::User::instance().tutorial().params;
    params.updateActivated(stepData().tutorialType, value);
    params.saveData();
}

}  // namespace game::lessons
