#pragma once

#include "platform/context/ModuleContainer.h"
#include "player/config/IGameConfigModule.h"
#include "player/events/GameEventConfig.h"
#include "player/rewards/RewardData.h"
#include "player/speech/ScenarioConfig.h"
#include "player/tasks/TasksConfig.h"

namespace game::player {

/// The server's description of the game's rules and content: the reply of "config.game", whose embedded copy is made
/// from content/replies/config.game. This class has what all games share; the match-3 game and the farm add modules.
///
/// An entry that is malformed is logged and takes its default, and the others are read all the same.
class GameConfig : public context::ModuleContainer<IGameConfigModule> {
public:
    static GameConfig& instance();

    void parse(const Value& data);

    /// The player's A/B group; -1 before the first parse.
    int testAB() const { return _testAB; }
    /// Also makes it the group that the start parameters and the levels go by.
    void adminSetTestAB(int group);

    /// A map from the code of each language that the player may choose to its name; null where there is none.
    const Value& languagesList() const { return _languagesList; }
    const Value& adVideoConfig() const { return _adVideoConfig; }
    /// The pause between two order tasks.
    int orderTaskCooldownSeconds() const { return _orderTaskCooldownSeconds; }
    const RewardData& rewardsForFacebookLogin() const { return _rewardsForFacebookLogin; }

    TasksConfig tasks;
    GameEventConfig events;
    ScenarioConfig speakConfig;

private:
    void parseConfig(const Value& data);

    int _testAB = -1;
    Value _languagesList;
    Value _adVideoConfig;
    int _orderTaskCooldownSeconds = 0;
    RewardData _rewardsForFacebookLogin;
};

}  // namespace game::player
