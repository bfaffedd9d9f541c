/*
 * Reads the shared part of the configuration and then hands the same data to each module. The
 * shared part comes first, so modules are parsed with the new test group already in force.
 */
#include "player/config/GameConfig.h"

#include "match3/levels/LevelsSettings.h"
#include "platform/context/AppContext.h"
#include "player/checkedEntries.h"
#include "player/time/TimeUtil.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

GameConfig& GameConfig::instance() {
    return context::AppContext::get<GameConfig>();
}

void GameConfig::parse(const Value& data) {
    parseConfig(data);
    forEachModule([&](IGameConfigModule& module) { module.parse(data); });
}

void GameConfig::parseConfig(const Value& data) {
    adminSetTestAB(data["testAB"].toInt());
    _adVideoConfig = mapEntry(data, "adVideoConfig");
    _languagesList = mapEntry(data, "languages");
    _orderTaskCooldownSeconds = intEntry(data, "orderTaskCooldownSeconds", TimeUtil::SECONDS_IN_DAY);
    _rewardsForFacebookLogin = rewardEntry(data, "firstFBConnectFromMobileRewardNew");
    speakConfig = ScenarioConfig(listEntry(data, "actorSpeech"));
    // A null list skips the parse, so tasks from an earlier configuration stay in place. The
    // events below follow the same rule.
    if (const Value& list = listEntry(data, "tasks"); !list.isNull()) {
        parseEntry("tasks", [&] { tasks.parse(list); });
    }
    if (const Value& list = listEntry(data, "events"); !list.isNull()) {
        parseEntry("events", [&] { events.parse(list); });
    }
}

void GameConfig::adminSetTestAB(int group) {
    _testAB = group;
    shell::ApplicationConfig& startParameters = shell::ApplicationConfig::getInstance();
    // A group of -1 clears the configured group. The levels then take what testAB() answers, which
    // is why it is read back after this assignment and not copied from the argument.
    startParameters.configuredTestAB = group == -1 ? std::nullopt : std::optional(group);
    context::AppContext::get<match3::LevelsSettings>().testAB = startParameters.testAB();
}

}  // namespace game::player
