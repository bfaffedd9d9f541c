/*
 * Describes the dialogs around a level as table rows, from start and goals through win and best
 * result to loss and retry. Nearly all parameters come from a SampleLevelState, which is asked for
 * a level file or, with no argument, for its default level. Some prepare steps change boosters or
 * the level state first, so that the same dialog shows another face. The sample helpers return
 * functions, so a level is loaded only when its row is used and not while the table is filled at
 * program start.
 */
#include "player/M3Repository.h"
#include "player/dialogs/eventDialogs.h"
#include "player/dialogs/levelDialogs.h"
#include "player/events/M3EventsGoalProgress.h"
#include "player/user/M3User.h"
#include "tests/game/dialogs/DialogRow.h"
#include "tests/game/dialogs/SampleLevelState.h"

namespace game::test {
namespace {

// These stay string literals because the helpers below capture only the pointer, which has to
// remain valid for as long as the table does.
constexpr const char* TWO_GOALS = "02-two-colours.json";
constexpr const char* THREE_GOALS = "76-three-tasks.json";
constexpr const char* BOSS_FIGHT = "60-boss-fight.json";
constexpr const char* BOSS_TURNS = "61-boss-turns.json";

auto sampleStart(const char* file) {
    return [file] { return SampleLevelState::get(file)->startParams(); };
}

// The goal dialog needs only the level's requirements, so they are taken from its data sources
// instead of from ready-made start parameters.
auto sampleGoals(const char* file) {
    return [file] {
        const auto params = make<player::GameGoalWindowParams>();
        params->requirements = SampleLevelState::get(file)->dataSources().requirements;
        return params;
    };
}

// The level and the score stay the same for every win row. Only the stars change, 3 for the normal
// dialog, 1 for the hard one and 2 for the boss.
auto sampleWin(int stars) {
    return [stars] { return SampleLevelState::get()->winParams(stars, 24'860); };
}

auto sampleLoss(const char* file) {
    return [file] { return SampleLevelState::get(file)->loseParams(); };
}

Ref<player::LevelPrefailWindowParams> samplePrefail() {
    return SampleLevelState::get()->prefailParams();
}

Ref<player::AnimationDialogParams> sampleCelebration() {
    return make<player::AnimationDialogParams>();
}

// Adds one goal for each of three stones. Only the name is filled in and the other settings keep
// their defaults, so the stone's name is what tells the goals apart.
Ref<player::EventGoalsDialogParams> sampleLevelReward() {
    const auto params = make<player::EventGoalsDialogParams>(make<player::M3EventsGoalProgress>());
    for (const char* stone : {"red", "green", "blue"}) {
        player::UserTaskCounter counter;
        counter.config.name = stone;
        params->goalsProgress->add(nullptr, counter, 24);
    }
    return params;
}

// The player beats the friend by 200 points, 1400 against 1200. Keep myScore the higher one, or
// the sample no longer shows a best result.
Ref<player::BestResultWindowParams> sampleBestResult() {
    const auto params = make<player::BestResultWindowParams>();
    params->state = SampleLevelState::get();
    params->friendInfo = std::make_shared<shell::SocialUser>(shell::SocialUser{.userId = "1", .firstName = "Rosa"});
    params->friendScore = 1200;
    params->myScore = 1400;
    return params;
}

// This dialog carries the key of the retry dialog together with that dialog's parameters. The two
// belong together, so another key needs parameters of the type it expects.
Ref<player::LooseLifeWindowParams> sampleLooseLife() {
    const auto params = make<player::LooseLifeWindowParams>();
    params->dialogLevelLose = player::RETRY_DIALOGS.normal;
    params->dataLevelLose = SampleLevelState::get()->loseParams();
    return params;
}

/// A player without paws gets the second offer too.
void runOutOfPaws(EmptyGame& /*game*/) {
    // Availability and count are set separately, and both are needed: the paw has to be unlocked
    // for the player, and none may be left.
    player::M3Repository::getInstance().setBoostersAvailability(Value::map({{"paw", 0}}));
    player::M3User::instance().boosters().setCount("paw", 0);
}

/// One booster is there to take, and two are for sale.
void unlockStartBoosters(EmptyGame& /*game*/) {
    player::M3Repository::getInstance().setBoostersAvailability(
        Value::map({{"makeSuper", 0}, {"makeIceCream", 0}, {"explodeSquare", 0}}));
    // makeSuper is unlocked above but left out of this loop, so its count stays as it was and it
    // is the one to take. The other two drop to 0 and are therefore for sale.
    for (const char* booster : {"makeIceCream", "explodeSquare"}) {
        player::M3User::instance().boosters().setCount(booster, 0);
    }
}

// Has to run before the parameters are made, because it changes the level state they are read
// from. samplePrefail reaches that state through the same call without a file name.
void nearlyWin(EmptyGame& /*game*/) {
    SampleLevelState::get()->makeNearMiss();
}

// Rows that close by themselves also have an empty closeButton, as there is no button to press.
// The hard, boss and normal dialogs of one kind have separate keys, so they need no variant,
// whereas a second row for the same key does.
const DialogRows LEVEL_ROWS{
    {.sample = {player::GAME_START_DIALOGS.normal, sampleStart(TWO_GOALS)}, .closesOnBack = true},
    {.sample = {player::GAME_START_DIALOGS.normal, sampleStart(TWO_GOALS)},
     .variant = "boosters",
     .closesOnBack = true,
     .prepare = unlockStartBoosters},
    {.sample = {player::GAME_START_DIALOGS.hard, sampleStart(THREE_GOALS)}, .closesOnBack = true},
    {.sample = {player::GAME_START_DIALOGS.boss, sampleStart(BOSS_FIGHT)}, .closesOnBack = true},
    {.sample = {player::GOAL_DIALOG, sampleGoals(THREE_GOALS)}, .closeButton = "", .closesByItself = true},
    {.sample = {player::GOAL_DIALOG, sampleGoals(BOSS_FIGHT)},
     .variant = "boss",
     .closeButton = "",
     .closesByItself = true},

    {.sample = {player::GAME_WIN_BOSS_ANIMATION_DIALOG, sampleCelebration}, .closeButton = "", .closesByItself = true},
    {.sample = {player::TRIPLE_STAR_DIALOG, sampleCelebration}, .closeButton = "", .closesByItself = true},
    {.sample = {player::LEVEL_REWARD_DIALOG, sampleLevelReward}, .closeButton = "", .closesByItself = true},
    {.sample = {player::GAME_WIN_DIALOGS.normal, sampleWin(3)}, .closesOnBack = true},
    {.sample = {player::GAME_WIN_DIALOGS.hard, sampleWin(1)}, .closesOnBack = true},
    {.sample = {player::GAME_WIN_DIALOGS.boss, sampleWin(2)}, .closesOnBack = true},
    {.sample = {player::BEST_RESULT_DIALOG, sampleBestResult}, .closesOnBack = true},

    {.sample = {player::GAME_LOSE_DIALOG, samplePrefail}, .closesOnBack = true, .prepare = runOutOfPaws},
    {.sample = {player::GAME_LOSE_DIALOG, samplePrefail},
     .variant = "nearMiss",
     .closesOnBack = true,
     .prepare = nearlyWin},
    {.sample = {player::LOOSE_LIFE_DIALOG, sampleLooseLife}, .closeButton = "", .closesByItself = true},
    {.sample = {player::RETRY_DIALOGS.normal, sampleLoss(TWO_GOALS)}, .closesOnBack = true},
    {.sample = {player::RETRY_DIALOGS.hard, sampleLoss(TWO_GOALS)}, .closesOnBack = true, .prepare = nearlyWin},
    {.sample = {player::RETRY_DIALOGS.boss, sampleLoss(BOSS_TURNS)}, .closesOnBack = true},
};

}  // namespace
}  // namespace game::test
