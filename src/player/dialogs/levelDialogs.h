// The dialogs before, during and after a level. The counters and goals in their parameters are shared with the level.
#pragma once

#include <string>

#include "match3/board/StarLevel.h"
#include "match3/goals/LevelRequirement.h"
#include "match3/levels/DataSources.h"
#include "player/dialogs/ILevelState.h"
#include "shell/SocialUser.h"
#include "shell/dialogs/DialogWindowParams.h"

namespace game::match3 {
class FuuuChecker;
class LevelCounter;
}  // namespace game::match3

namespace game::player {

/// A dialog that has one look for normal, one for hard and one for boss levels.
template <class Params>
struct LevelDialogKeys {
    shell::DialogKey<Params> normal;
    shell::DialogKey<Params> hard;
    shell::DialogKey<Params> boss;
};

// Before the level.

/// The callback belongs to the play button.
class LevelStartWindowParams : public shell::DialogWindowParams {
public:
    int level = 0;
    match3::StartBoosterDataSource startBoosters;
    match3::LevelRequirements requirements;
    /// The type of the level's boss goal, "boss_fight" or "boss_ai"; empty without a boss.
    std::string bossFight;
    Value extraParam;
};
inline constexpr LevelDialogKeys<LevelStartWindowParams> GAME_START_DIALOGS{
    {"GameStartTemplate"}, {"GameStartHardTemplate"}, {"GameStartBossTemplate"}};

class GameGoalWindowParams : public shell::DialogWindowParams {
public:
    match3::LevelRequirements requirements;
    int levelDifficulty = 0;
};
inline constexpr shell::DialogKey<GameGoalWindowParams> GOAL_DIALOG{"GoalTemplate"};

class HelpDialogParams : public shell::DialogWindowParams {
public:
    int level = 0;
    int tutorialId = 0;
};
inline constexpr shell::DialogKey<HelpDialogParams> TUTOR_DIALOG{"TutorTemplate"};

// During the level.

class GamePauseWindowParams : public Object {
public:
    Weak<ILevelState> state;
    Ref<match3::FuuuChecker> fuuuChecker;
};
inline constexpr shell::DialogKey<GamePauseWindowParams> GAME_PAUSE_DIALOG{"GamePauseTemplate"};

/// The offer of more moves, when the last one is made.
class LevelPrefailWindowParams : public Object {
public:
    Weak<ILevelState> state;
    Ref<match3::LevelCounter> counter;
    match3::LevelRequirements requirements;
    match3::StarsDataSource starsData;
    Ref<match3::FuuuChecker> fuuuChecker;
    match3::StartBoosterDataSource startBoosters;
};
inline constexpr shell::DialogKey<LevelPrefailWindowParams> GAME_LOSE_DIALOG{"GameLoseTemplate"};

// After a win.

/// The dialog calls `callback1(param)` when its animation has played.
class AnimationDialogParams : public Object {
public:
    Delegate<void(const Ref<Object>& param)> callback1;
    Ref<Object> param;
};
inline constexpr shell::DialogKey<AnimationDialogParams> GAME_WIN_BOSS_ANIMATION_DIALOG{"GameWinBossAnimationTemplate"};
inline constexpr shell::DialogKey<AnimationDialogParams> TRIPLE_STAR_DIALOG{"PopupAnimationTripleStar"};

class LevelWinWindowParams : public Object {
public:
    Weak<ILevelState> state;
    match3::StarLevel star = match3::StarLevel::STARS.front();
    int finalScore = 0;
    Ref<match3::LevelCounter> counter;
    match3::LevelRequirements requirements;
    match3::StarsDataSource starsData;
};
inline constexpr LevelDialogKeys<LevelWinWindowParams> GAME_WIN_DIALOGS{
    {"GameWinTemplate"}, {"GameWinHardTemplate"}, {"GameWinBossTemplate"}};
inline constexpr shell::DialogKey<LevelWinWindowParams> EVENT_LEVEL_WIN_DIALOG{"PopupEventLevelsWin"};

/// The player has beaten a friend's score.
class BestResultWindowParams : public Object {
public:
    Weak<ILevelState> state;
    Ref<shell::SocialUser> friendInfo;
    int friendScore = 0;
    int myScore = 0;
};
inline constexpr shell::DialogKey<BestResultWindowParams> BEST_RESULT_DIALOG{"BestResultTemplate"};

// After a loss.

class LevelLoseWindowParams : public Object {
public:
    Weak<ILevelState> state;
    /// Whether the dialog still has to tell the server of the level's end.
    bool sendEndLevel = false;
    Ref<match3::FuuuChecker> fuuuChecker;
    match3::StartBoosterDataSource startBoosters;
};
inline constexpr LevelDialogKeys<LevelLoseWindowParams> RETRY_DIALOGS{
    {"RetryDialog"}, {"RetryDialogHard"}, {"RetryDialogBoss"}};

/// The notice of the lost life. When it closes, it requests `dialogLevelLose` with `dataLevelLose`.
class LooseLifeWindowParams : public Object {
public:
    shell::DialogKey<LevelLoseWindowParams> dialogLevelLose;
    Ref<LevelLoseWindowParams> dataLevelLose;
};
inline constexpr shell::DialogKey<LooseLifeWindowParams> LOOSE_LIFE_DIALOG{"LooseLifeTemplate"};

}  // namespace game::player
