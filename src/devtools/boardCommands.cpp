#include <fmt/format.h>

#include "devtools/ConsoleManager.h"
#include "devtools/commandTables.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/levels/EaseData.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/levels/LevelsSettings.h"
#include "match3/levels/LocationManager.h"
#include "match3/mechanics/ShuffleController.h"
#include "match3/replay/ReplayRecorder.h"
#include "platform/base/Utf8.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/user/M3User.h"
#include "screens/level/LevelState.h"
#include "screens/level/playReplay.h"

namespace game::devtools {

using match3::M3GameEvent;
using player::M3Repository;
using screens::LevelState;

namespace {

void requestState(std::string_view id, const shell::GameStateData& data = {}) {
    flow::StateManager::getInstance().manualStateRequest(id, data);
}

void playLevel(const Arguments& arguments) {
    if (arguments.integer(1) >= 1) {
        M3Repository::getInstance().selectedLevel = fmt::format("lvl{}", arguments.integer(1));
        requestState(shell::StateIds::LEVEL, {.addLevel = true});
    }
}

void openLocation(const Arguments& arguments) {
    const match3::LocationManager& locations = match3::LocationManager::getInstance();
    if (locations.isLocationExist(arguments.integer(1))) {
        requestState(shell::StateIds::MAP, {.location = locations.getLocationById(arguments.integer(1))});
    } else {
        Cc::warn("There is no location", arguments.integer(1));
    }
}

void winRunningLevel(LevelState&, const Arguments&) {
    M3Repository::getInstance().eventDispatcher().dispatchEvent(
        events::Event(M3GameEvent::LEVEL_COMPLETE, false, false, -3));
}

void leaveOneMove(LevelState& level, const Arguments&) {
    level.injector()->get<match3::ReplayRecorder>()->removeMoves();
    match3::LevelCounter& counter = *level.field()->getCounter();
    counter.setCounterValue("move_count", counter.getValue("has_moves") - 1);
    M3Repository::getInstance().eventDispatcher().dispatchEvent(events::Event(M3GameEvent::UPDATE_MOVES_COUNT));
}

void shuffleBoard(LevelState& level, const Arguments&) {
    if (!level.injector()->get<match3::ShuffleController>()->shuffleNow()) {
        Cc::warn("The board can't be shuffled before the player may move, nor during a lesson");
    }
}

void setLevelMode(const Arguments& arguments) {
    const std::string mode = utf8::lowerCase(arguments.text());
    const bool isKnown = mode == "new" || mode == "old";
    std::string& forced = context::AppContext::get<match3::LevelsSettings>().FORCE_MECHANICS_MODE;
    forced = !isKnown ? "" : mode == "new" ? "dynamic" : "old";
    Cc::log("Set mode to: " + (isKnown ? mode : "default"));
}

void showSpawnPlace(const Arguments& arguments) {
    context::AppContext::get<match3::LevelsSettings>().showMarkForCell =
        arguments.text() != "0" && arguments.text() != "false";
}

void printDropStatistic(LevelState& level, const Arguments&) {
    std::string text = "Statistic falled stones:";
    for (const auto& [type, count] : level.injector()->get<match3::GeneratorContainer>()->getStatistic()) {
        text += fmt::format("\n type: {} count: {}", type->name, count);
    }
    Cc::log(text);
}

void printSimplification(const Arguments&) {
    const auto* const level = runningState<LevelState>();
    if (!level) {
        Cc::log("You are not in level state");
        return;
    }
    const match3::GeneratorContainer& generator = *level->injector()->get<match3::GeneratorContainer>();
    if (const match3::EaseData* const ease = generator.ease()) {
        const Ref<player::UserLevel> record = player::M3User::instance().findLevel(level->getLevel());
        Cc::log(fmt::format("loseStreak: {}, allowBoosterSimplification: {}", record ? record->lossesInARow() : 0,
                            level->builderDO()->balanceData.allowSimplification));
        Cc::log(fmt::format("Color1: {}, Color2: {}, Replay: {}, indexByBooster: {}", ease->c1, ease->c2, ease->r,
                            record ? record->indexByBoosters() : 0));
    } else {
        Cc::log("Ease is null");
    }
    Cc::log(fmt::format("Falling stones unique flag is {}", generator.needCreateUnique(true)));
}

void printReplay(const Arguments&) {
    Cc::log("Replay: " + M3Repository::getInstance().replay);
}

}  // namespace

Commands boardCommands(ConsoleManager& console) {
    using A = const Arguments&;
    return {
        {"playLevel", "<#level>", playLevel},
        {"stLoc", "<#location>", openLocation},
        {"meta", "", [](A) { requestState(shell::StateIds::FARM); }},
        // This game has neither of these two states; the state manager says so.
        {"gotoTreeState", "", [](A) { requestState("tree_state"); }},
        {"grannyState", "", [](A) { requestState("granny_state"); }},

        {"levelWin lw", "", onlyIn<LevelState>(winRunningLevel)},
        {"removeMoves rm", "", onlyIn<LevelState>(leaveOneMove)},
        {"shuffle", "", onlyIn<LevelState>(shuffleBoard)},
        {"levelMode lm", "[new|old]", setLevelMode},
        {"showSpawnPlace", "[0|false]", showSpawnPlace},
        {"dropStatistic", "", onlyIn<LevelState>(printDropStatistic)},
        {"dropStatisticReset", "", onlyIn<LevelState>([](LevelState& level, A) {
             level.injector()->get<match3::GeneratorContainer>()->resetStatistic();
         })},
        {"currentSimplification", "", printSimplification},

        {"getReplay", "", printReplay},
        {"playReplay", "<replay>", [](A a) { screens::playReplay(a.text(), false); }},
        {"playReplayFast", "<replay>", [](A a) { screens::playReplay(a.text(), true); }},
        {"testPlayLevels", "<level|first-last>", [&console](A a) { console.playLevels(a.text(), false); }},
        {"testPlayLocations", "<location|first-last>", [&console](A a) { console.playLevels(a.text(), true); }},
        {"perfomanceTest pt", "", [](A) { requestState(shell::StateIds::PERFORMANCE_TEST); }},
    };
}

}  // namespace game::devtools
