#include "devtools/OpenLevelsTest.h"

#include <fmt/format.h>

#include <algorithm>

#include "board_view/field/FieldWrapper.h"
#include "devtools/Command.h"
#include "flow/StateEvent.h"
#include "flow/tutorial/TutorialConstructor.h"
#include "match3/board/GameField.h"
#include "match3/board/InputEvents.h"
#include "match3/board/M3GameEvent.h"
#include "match3/generation/stoneSelectors.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/levels/LocationManager.h"
#include "match3/timeline/GameTimeline.h"
#include "net/ApiConnector.h"
#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/commands/Methods.h"
#include "screens/level/LevelState.h"

namespace game::devtools {

using match3::Direction;
using match3::GameStone;
using match3::M3GameEvent;
using match3::SelectType;
using player::M3Repository;
using screens::LevelState;

namespace {

constexpr double STEP_PAUSE = 0.2;  // seconds
constexpr int LONGEST_RANGE = 100'000;

bool isFitForSuper(const GameStone* stone) {
    return stone && stone->isMovable() && stone->countsAs() != match3::StoneType::EMPTY && !stone->isBarrier();
}

bool isSwapBlocked(const match3::GameField& field, const GameStone& stone, const Direction* direction) {
    const match3::GameCell* const cell = field.getCell(stone.posX(), stone.posY());
    return cell && cell->swapBlocked(direction);
}

struct SuperSwap {
    GameStone* stone;
    GameStone* neighbour;
    const Direction* direction;
};

std::optional<SuperSwap> findSuperSwap(const match3::GameField& field) {
    for (GameStone* stone :
         field.fieldTable()->selectStones(match3::selectors::DESTRUCTIBLE, SelectType::ACTIVE_FIELD)) {
        for (const Direction* direction : {Direction::RIGHT, Direction::BOTTOM}) {
            GameStone* const other =
                field.getStoneNear(stone->posX(), stone->posY(), direction, SelectType::ACTIVE_FIELD);
            if (isFitForSuper(stone) && isFitForSuper(other) && !isSwapBlocked(field, *stone, direction) &&
                !isSwapBlocked(field, *other, Direction::invert(direction))) {
                return SuperSwap{stone, other, direction};
            }
        }
    }
    return {};
}

}  // namespace

std::vector<int> OpenLevelsTest::levelsOf(std::string_view range, bool isLocations) {
    const size_t dash = range.find('-');
    const int first = parseInt(range);
    const int last = dash == std::string_view::npos ? first : parseInt(range.substr(dash + 1));
    if (first < 1 || last > LONGEST_RANGE) {
        return {};
    }
    std::vector<int> levels;
    const auto addLevels = [&levels](int from, int to) {
        for (int level = from; from > 0 && level <= to; ++level) {
            levels.push_back(level);
        }
    };
    if (!isLocations) {
        addLevels(first, last);
        return levels;
    }
    const match3::LocationManager& locations = match3::LocationManager::getInstance();
    for (int id = first; id <= last; ++id) {
        if (!locations.isLocationExist(id)) {
            continue;
        }
        const auto location = locations.getLocationById(id);
        addLevels(location->levelBegin(), location->levelEnd());
        if (locations.isLocationExist(location->numBonusLocation)) {
            const auto bonus = locations.getLocationById(location->numBonusLocation);
            addLevels(bonus->levelBegin(), bonus->levelEnd());
        }
    }
    return levels;
}

void OpenLevelsTest::test() {
    M3Repository& repository = M3Repository::getInstance();
    repository.testMode = true;
    _wholeRun.on(repository.eventDispatcher(), flow::StateEvent::STATE_STARTED, [this](flow::StateEvent& event) {
        const std::string& id = event.stateId;
        if (id == shell::StateIds::MAP || id == shell::StateIds::FARM) {
            soon(&OpenLevelsTest::testNext);
        }
    });
    Cc::logch(CHANNEL, fmt::format("start testing levels [{}]", fmt::join(_levels, ",")));
    testNext();
}

void OpenLevelsTest::soon(void (OpenLevelsTest::*step)()) {
    _nextStep.clear();
    _nextStep.after(STEP_PAUSE, [this, step] { (this->*step)(); });
}

void OpenLevelsTest::afterCascade(std::function<void()> step) {
    _nextStep.clear();
    _nextStep.on(M3Repository::getInstance().eventDispatcher(), M3GameEvent::CASCADE_COMPLETE, std::move(step));
}

void OpenLevelsTest::testNext() {
    M3Repository& repository = M3Repository::getInstance();
    _nextStep.clear();
    if (_started == _levels.size()) {
        repository.testMode = false;
        _wholeRun.clear();
        Cc::logch(CHANNEL, "finished.");
        return;
    }
    ++_started;
    Cc::logch(CHANNEL, fmt::format("load level {}", level()));
    repository.selectedLevel = fmt::format("lvl{}", level());
    _nextStep.on(repository.eventDispatcher(), M3GameEvent::GAME_START, [this] { onGameStart(); });
    flow::StateManager::getInstance().manualStateRequest(shell::StateIds::LEVEL, {.addLevel = true});
}

void OpenLevelsTest::onGameStart() {
    const auto* const state = runningState<LevelState>();
    if (state && state->timeline()->cycleStarted()) {
        afterCascade([this] { soon(&OpenLevelsTest::makeSuper); });
    } else {
        soon(&OpenLevelsTest::makeSuper);
    }
}

void OpenLevelsTest::makeSuper() {
    if (flow::TutorialActionStepsBase* const lesson = flow::TutorialConstructor::getInstance().currentStep()) {
        lesson->skipTutorial();
    }
    const auto* const state = runningState<LevelState>();
    if (!state || !state->field()->active) {
        soon(&OpenLevelsTest::makeSuper);
        return;
    }
    const std::optional<SuperSwap> swap = findSuperSwap(*state->field());
    if (!swap) {
        Cc::logch(CHANNEL, fmt::format("can not find free stones for super+super {}", level()));
        soon(&OpenLevelsTest::closeLevel);
        return;
    }
    for (GameStone* stone : {swap->stone, swap->neighbour}) {
        stone->setEffect(match3::StoneEffect::SUPER);
        stone->setStoneType(match3::StoneType::SUPER);
        state->getGameField()->updateStone(stone);
    }
    afterCascade([this] { soon(&OpenLevelsTest::closeLevel); });
    M3Repository::getInstance().eventDispatcher().dispatchEvent(
        match3::DragEvent(swap->stone, swap->neighbour, swap->direction));
}

void OpenLevelsTest::closeLevel() {
    const auto* const state = runningState<LevelState>();
    if (!state) {
        return;
    }
    Cc::logch(CHANNEL, fmt::format("level loaded {}", level()));
    const match3::FieldBuilderDO& played = *state->builderDO();
    net::ApiConnector::getInstance().call(
        player::Methods::makeLevelClose(level(), played.loseAttempts, played.freezeAttempts),
        {this, &OpenLevelsTest::onLevelClosed});
}

void OpenLevelsTest::onLevelClosed(const Value& reply) {
    if (reply.has("error")) {
        Cc::errorch(CHANNEL, fmt::format("end level data error {}", level()));
    } else if (auto* const state = runningState<LevelState>()) {
        state->disableGameLoose();
        state->finishState();
        player::LevelResultDO& result = M3Repository::getInstance().levelResult;
        result.result = player::LevelResultDO::LEVEL_QUIT;
        result.setEndedLevel(nullptr);
    }
}

}  // namespace game::devtools
