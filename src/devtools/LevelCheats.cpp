#include "devtools/LevelCheats.h"

#include <cmath>

#include "devtools/packedLevelDifficulty.h"
#include "match3/levels/LocationManager.h"
#include "net/ApiConnector.h"
#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/commands/Methods.h"
#include "player/user/M3User.h"
#include "screens/level/LevelState.h"
#include "screens/map/MapState.h"

namespace game::devtools {

using match3::LocationManager;
using player::M3User;

namespace {

constexpr int CHEAT_SCORE = 1000;
constexpr int ALL_STARS = 3;

/// The level being played, or the last one of the location on the screen.
std::optional<int> levelOfState() {
    if (const auto* const level = runningState<screens::LevelState>()) {
        return level->getLevel();
    }
    if (const auto* const map = runningState<screens::MapState>()) {
        return M3User::instance().findLastLevelOnLocation(map->location()->location);
    }
    return {};
}

int currentLevel() {
    return levelOfState().value_or(M3User::instance().findLastLevel());
}

/// The location with this level. Warns and returns null for a level that is in no location.
Ref<const match3::LocationData> locationOfLevel(int level) {
    const auto location = LocationManager::getInstance().getLocationFromLevel(level, true);
    if (!location) {
        Cc::warn("There is no level", level);
    }
    return location;
}

}  // namespace

Commands LevelCheats::commands() {
    return {
        {"levelTo lt", "<#level>", [this](const Arguments& arguments) { levelTo(arguments); }},
        {"openLevel ol", "[#level]", [this](const Arguments& arguments) { openLevel(arguments); }},
        {"levelComplete lc", "[#stars]", [this](const Arguments& arguments) { levelComplete(arguments); }},
    };
}

void LevelCheats::levelComplete(const Arguments& arguments) {
    if (const auto* const map = runningState<screens::MapState>()) {
        _location = map->location();
    }
    const int level = currentLevel();
    const int stars = arguments.integer(1);
    _previousStarLevel = M3User::instance().getLevelStar(level);
    winLevel(level, stars >= 1 && stars <= ALL_STARS ? stars : ALL_STARS);
}

void LevelCheats::openLevel(const Arguments& arguments) {
    const std::optional<int> level = arguments.empty() ? levelOfState() : toInt(std::abs(arguments.number(1)));
    if (level && (_location = locationOfLevel(*level))) {
        net::ApiConnector::getInstance().call(player::Methods::makeOpenLevel(*level), {this, &LevelCheats::onReply});
    }
}

void LevelCheats::levelTo(const Arguments& arguments) {
    if ((_location = locationOfLevel(arguments.integer(1)))) {
        _levelTo = arguments.integer(1);
        _curLevel = currentLevel();
        winLevel(_curLevel, ALL_STARS);
    }
}

void LevelCheats::winLevel(int level, int stars) {
    net::ApiConnector::getInstance().call(
        player::Methods::makeLevelEnd(level, CHEAT_SCORE, stars, true, 0, 0, packedLevelDifficulty(level)),
        {this, &LevelCheats::onReply});
}

void LevelCheats::onReply(const Value& reply) {
    const Value& response = reply["response"];
    if (response.isNull()) {
        Cc::errorch("ConsoleManager", "end level data error");
    } else {
        player::M3Repository::getInstance().levelResult.takeWin(response, _previousStarLevel);
    }
    if (++_curLevel < _levelTo) {
        winLevel(_curLevel, ALL_STARS);
    } else if (!response.isNull()) {
        showProgress();
    }
}

void LevelCheats::showProgress() {
    flow::StateManager& states = flow::StateManager::getInstance();
    if (_location) {
        states.manualStateRequest(shell::StateIds::MAP, {.location = std::exchange(_location, nullptr)});
    } else if (flow::GameState* const state = states.currentState()) {
        state->requestReloadState(state->stateName());
    }
}

}  // namespace game::devtools
