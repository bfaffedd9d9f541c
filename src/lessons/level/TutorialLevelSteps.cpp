#include "lessons/level/TutorialLevelSteps.h"

#include <fmt/format.h>

#include <algorithm>

#include "flow/StateManager.h"
#include "flow/tutorial/TutorialConstructor.h"
#include "lessons/level/levelActions.h"
#include "match3/board/GameField.h"
#include "match3/board/InputEvents.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/boosters/BoosterController.h"
#include "platform/context/Injector.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/analytics/vocabulary/CategoryTutorial.h"
#include "player/user/M3User.h"
#include "screens/level/TutorialLevelState.h"
#include "screens/level/hud/GameFieldUI.h"

namespace game::lessons {

using flow::StateEvent;
using match3::M3GameEvent;
using player::CategoryTutorial;
using player::M3User;
using screens::TutorialLevelState;
using shell::StateIds;

void TutorialLevelSteps::subscribe() {
    std::ranges::for_each(stepData().actions, checkLevelAction);
}

Ref<flow::TutorialActionItem> TutorialLevelSteps::getAction(const player::TutorialActionsData& actionsData) {
    const Utils utils = levelActionUtils(actionsData.actionType);
    return utils.empty() ? nullptr : itemFactory(actionsData, utils);
}

// Taking over the request for the level.

std::optional<StateEvent> TutorialLevelSteps::wantStartImmediately(const StateEvent& request) {
    const M3User& user = M3User::instance();
    player::M3Repository& repository = player::M3Repository::getInstance();
    const bool isRequested =
        StateIds::isLevel(request.stateId) && repository.selectedLevel == fmt::format("lvl{}", tutorialData().level);
    // A replay makes its own moves, and could not follow the lesson.
    if (request.stateData.replay || !user.findLevel(user.findLastLevel()) || !(isRequested || availableImmediately())) {
        return {};
    }

    // The lesson of the level that is being left ends first, or its "clean" would follow this one's "prepare".
    if (TutorialActionStepsBase* const previous = flow::TutorialConstructor::getInstance().currentStep()) {
        if (previous->prepared() && dynamic_cast<TutorialLevelSteps*>(previous)) {
            previous->clean();
        }
    }
    const int locationNumber = user.findLastOpenedLocation();
    if (const Ref<player::UserLocation> location = user.findLocation(locationNumber)) {
        repository.location = location->locationData;
    }
    repository.selectedLevel = fmt::format("lvl{}", level());
    Cc::log(fmt::format("TutorialConstructor.startTutorial() : {}/{}", locationNumber, repository.selectedLevel));
    prepare();
    return StateEvent(StateEvent::REQUEST_STATE, StateIds::TUTORIAL_LEVEL, request.stateData);
}

/// Whether the player is leaving the level before, and has never tried this one.
bool TutorialLevelSteps::availableImmediately() const {
    M3User& user = M3User::instance();
    const Ref<player::UserLevel> last = user.findLevel(user.findLastLevel());
    const player::ILevelState* const current = player::ILevelState::current();
    return stepData().startImmediately && last->level == tutorialData().level && !last->completed() &&
           last->attempts == 0 && user.lives().lives() >= 1 && current && current->getLevel() + 1 == last->level;
}

void TutorialLevelSteps::prepare() {
    moves = 0;
    needShowStepHand = false;
    currentStartedData = nullptr;
    TutorialActionStepsBase::prepare();
    _running.on(ed(), StateEvent::STATE_STARTED, [this] { stateStartedHandler(); });
    // The player leaves the level, or its load is abandoned.
    _running.on(ed(), StateEvent::STATE_LOAD, [this](StateEvent& event) {
        if (_levelState || event.stateId != StateIds::TUTORIAL_LEVEL) {
            clean();
        }
    });
    CategoryTutorial::sendLevelEvent(level(), 0, "LevelStart");
}

void TutorialLevelSteps::stateStartedHandler() {
    _levelState = dynamic_cast<TutorialLevelState*>(flow::StateManager::getInstance().currentState());
    if (_levelState) {
        _running.on(*_levelState, TutorialLevelState::TUTORIAL_LEVEL_POST_START, [this] { levelStarted(); });
        _running.on(*_levelState, TutorialLevelState::TUTORIAL_LEVEL_FINISHED, [this] { clean(); });
        _running.on(*_levelState, TutorialLevelState::TUTORIAL_LEVEL_STOP, [this] { clean(); });
    }
}

// Running.

void TutorialLevelSteps::levelStarted() {
    skipUtils();
    view().setIsTutorial(true);
    _levelState->getUI()->boostersPanel().tutorialLockButtons(true);
    if (!fitsTheLevel() || !startTutorial()) {
        finish();
    }
}

/// A lesson that points at a cell without a stone, or at a locked booster, would lock the board for good.
bool TutorialLevelSteps::fitsTheLevel() const {
    const auto hasStone = [this](match3::Position cell) { return _levelState->field()->getStone(cell.x, cell.y); };
    for (const player::TutorialActionsData& action : stepData().actions) {
        if (!std::ranges::all_of(cellsToTouch(action), hasStone) ||
            !player::M3Repository::getInstance().availableBooster(action.booster)) {
            Cc::errorch("Tutorial", fmt::format("The lesson of level {} is left out: action {} can't be done", level(),
                                                action.actionId));
            return false;
        }
    }
    return true;
}

void TutorialLevelSteps::execute() {
    if (active()) {
        setAvailableMoveStones(true);
    }
    _watchingBoard.clear();
    _watchingBoard.on(ed(), M3GameEvent::ACTIVATE_INTERACTION,
                      [](events::Event& event) { event.stopImmediatePropagation(); });
    TutorialActionStepsBase::execute();
}

void TutorialLevelSteps::applyActionCallback() {
    _watchingBoard.clear();
    _watchingBoard.on(ed(), M3GameEvent::CAMERA_MOVE_ANIMATION_START, [this] {
        setAvailableMoveStones(true);
        view().hideArrow();
        view().hideDialog();
    });
    _watchingBoard.on(ed(), match3::DragEvent::DRAG, [this](match3::DragEvent& event) {
        if (event.stone && event.stone2 && event.stone->isMovable() && event.stone2->isMovable()) {
            closeMessageCallback(false);
        }
    });
    _watchingBoard.on(ed(), M3GameEvent::MOVE_BEGIN, [this] {
        if (moves <= 0) {
            closeMessageCallback(false);
        }
    });
    _watchingBoard.on(ed(), M3GameEvent::MOVE_END, [this] { onMoveEnd(); });
}

void TutorialLevelSteps::onMoveEnd() {
    constexpr double PAUSE_BEFORE_NEXT = 0.05;
    setAvailableMoveStones(true);
    view().hideArrow();
    if (moves > 0) {
        --moves;
        return;
    }
    _watchingBoard.clear();
    if (actionIndex() < 0) {
        next();
    } else {
        setAvailableMoveStones(false);
        _watchingBoard.after(PAUSE_BEFORE_NEXT, [this] { next(); });
    }
}

void TutorialLevelSteps::dialogClosed() {
    analyticsSendDoneStep();
    closeMessageCallback();
}

void TutorialLevelSteps::closeMessageCallback(bool nextStep) {
    if (moves <= 0) {
        view().hideDialog();
        if (actionIndex() == -1 && _levelState) {
            setAvailableMoveStones(true);
            view().hideSkip();
            _levelState->getUI()->showUI();
        }
    }
    if (nextStep) {
        _watchingBoard.clear();  // a move that ends during the fade must not advance the lesson too
        setAvailableMoveStones(false);
        view().hideBlocker(_watchingBoard.callback([this] { next(); }));
    } else {
        view().hideBlocker();
    }
}

void TutorialLevelSteps::next() {
    if (!_levelState) {
        return;
    }
    setAvailableMoveStones(true);
    view().hideArrow();
    if (actionIndex() < 0) {
        finish();
        return;
    }
    if (std::exchange(needShowStepHand, false)) {
        view().hideBlocker({}, /*animate=*/false);
    }
    execute();
}

void TutorialLevelSteps::setAvailableMoveStones(bool allow, std::vector<match3::Position> skipPositions,
                                                bool showCombination) const {
    if (_levelState) {
        _levelState->setAvailableMoveStones({allow, std::move(skipPositions), showCombination});
    }
}

void TutorialLevelSteps::analyticsSendDoneStep() {
    if (const player::TutorialActionsData* const action = std::exchange(currentStartedData, nullptr)) {
        CategoryTutorial::sendLevelEvent(level(), action->actionId, *action->analyticsKey + "_Done");
    }
}

// Boosters.

match3::BoosterController& TutorialLevelSteps::boosterController() const {
    return *_levelState->injector()->get<match3::BoosterController>();
}

void TutorialLevelSteps::lendBooster(const std::string& booster) {
    _hasUsedBoosters = true;
    _testBooster = booster;
    const int stock = M3User::instance().boosters().getCount(booster);
    _levelState->getUI()->boostersPanel().setText(booster, std::max(1, stock));
    boosterController().setTestBooster(booster);
}

void TutorialLevelSteps::takeBoosterBack() {
    if (const std::string booster = std::exchange(_testBooster, {}); !booster.empty() && _levelState) {
        _levelState->getUI()->boostersPanel().setText(booster, M3User::instance().boosters().getCount(booster));
        boosterController().setTestBooster({});
    }
}

void TutorialLevelSteps::enableBoostersAfter(double seconds) {
    _running.after(seconds, [this] { _levelState->getUI()->boostersPanel().enableButtons(); });
}

// Ending.

/// The player goes on alone, with his hints.
void TutorialLevelSteps::finish() {
    const match3::LevelCounter& counter = *_levelState->getCounter();
    const bool hasMovesLeft = counter.getValue("has_moves") > counter.getValue("move_count");
    clean();
    if (hasMovesLeft) {
        ed().dispatchEvent(events::Event(M3GameEvent::UNLOCK_HINTS));
    }
}

void TutorialLevelSteps::skipTutorial() {
    CategoryTutorial::skipLevel(level(), actionIndex());
    ed().dispatchEvent(events::Event(M3GameEvent::UNLOCK_HINTS));
    TutorialActionStepsBase::skipTutorial();
}

void TutorialLevelSteps::clean() {
    _watchingBoard.clear();
    if (_levelState) {
        takeBoosterBack();
        if (std::exchange(_hasUsedBoosters, false)) {
            boosterController().cancelUseBooster();
        }
        setAvailableMoveStones(true);
        _levelState->completeTutorial();
        screens::GameFieldUI& ui = *std::exchange(_levelState, nullptr)->getUI();
        ui.showUI();
        ui.boostersPanel().enableButtons();
        ui.boostersPanel().tutorialLockButtons(false);
    }
    TutorialActionStepsBase::clean();
}

}  // namespace game::lessons
