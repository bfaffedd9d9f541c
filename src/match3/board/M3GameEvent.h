// The types of the events on a level's dispatcher that need no class of their own.
#pragma once

#include "platform/events/Event.h"

namespace game::match3 {

class ExploderEvent;

struct M3GameEvent {
    M3GameEvent() = delete;

    // The start of a level.
    static constexpr const char* START_LEVEL = "startLevel";
    static constexpr const char* LEVEL_PREVIEW_FINISH = "level_preview_finish";
    static constexpr const char* START_BOOSTER_FINISHED = "startBoosterFinished";
    static constexpr const char* GAME_START = "GAME_START";

    // A move.
    static constexpr const char* MOVE_BEGIN = "moveBegin";  ///< with the LevelCounter
    static constexpr const char* UPDATE_MOVES_COUNT = "updateMovesCount";
    static constexpr const char* SCORES_CHANGE = "scores_change";
    static constexpr events::EventOf<ExploderEvent> COMBINATIONS_TO_ANALITICS = "combinationsToAnalitics";
    static constexpr const char* SHUFFLE_ANALITICS = "shuffleAnalitics";  ///< with the LevelCounter
    /// Shuffling has given up; with what is wrong with the board: "ReadyCombinations" or "NoMoves".
    static constexpr const char* GEN_ATTEMPTS_END = "genAttemptsEnd";
    static constexpr const char* CAMERA_MOVE_ANIMATION_START = "cameraMoveAnimationStart";
    static constexpr const char* CAMERA_MOVE_ANIMATION_COMPLETE = "cameraMoveAnimationComplete";
    static constexpr const char* MOVE_END = "moveEnd";
    static constexpr const char* CASCADE_COMPLETE = "CASCADE_COMPLETE";

    // Input, hints and boosters.
    static constexpr const char* ACTIVATE_INTERACTION = "activateInteraction";
    static constexpr const char* DEACTIVATE_INTERACTION = "deactivateInteraction";
    static constexpr const char* SWIPE_LIST_CHANGE = "swipeListChange";
    static constexpr const char* START_HINTS = "startHints";
    static constexpr const char* STOP_HINTS = "stopHints";
    static constexpr const char* LOCK_HINTS = "lockHints";
    static constexpr const char* UNLOCK_HINTS = "unlockHints";
    static constexpr const char* PREPARE_APPLY_BOOSTER = "prepareApplyBooster";  ///< with the booster's name
    /// A use of moves that the player doesn't have was asked for.
    static constexpr const char* BONUS_MOVES_NULL = "bonusMovesNullEvent";
    /// The server has refused a use, or couldn't be asked; with the booster's name. The stock is unchanged.
    static constexpr const char* BOOSTER_REFUSED = "boosterRefused";
    static constexpr const char* APPLY_EFFECT = "applyEffect";    ///< with the perk's name
    static constexpr const char* CANCEL_EFFECT = "cancelEffect";  ///< with the perk's name
    static constexpr const char* APPLY_BOOSTER = "applyBooster";  ///< with the booster's name
    static constexpr const char* BOOSTER_USE = "boosterUse";
    static constexpr const char* BOOSTER_SIMPLIFICATION = "boosterSimplification";  ///< on the repository
    static constexpr const char* SCORE_MULTIPLI = "scoreMultipli";                  ///< with the factor
    static constexpr const char* REMOVE_IDLE_FOR_BONUS_SPAWN = "removeIdleForBonusSpawn";

    // Bosses.
    static constexpr const char* BOSS_FIGHT_UPDATE = "bossFightUpdate";       ///< the tasks may have changed
    static constexpr const char* BOSS_AI_COUNT_CHANGE = "bossAiCountChange";  ///< the streak of bonuses was set
    static constexpr const char* CHANGE_HEROES = "changeHeroes";  ///< with HeroEvent::PROTAGONIST or ANTAGONIST

    // The end of a level.
    static constexpr const char* BONUS_STATE_START = "bonusStateStart";
    static constexpr const char* BONUS_CLEAN_CYCLE_END = "bonusCleanCycleEnd";  ///< with the LevelCounter
    static constexpr const char* LEVEL_COMPLETE = "levelComplete";
    static constexpr const char* LEVEL_FAIL = "levelFail";  ///< no moves are left; the player may still buy some
    static constexpr const char* CONTINUE_GAME = "continueGame";
    static constexpr const char* CHANGE_STATE = "changeState";  ///< the player gives up
    static constexpr const char* FAIL_LEVEL = "failLevel";      ///< the level is lost for good
    static constexpr const char* LOSE_COMMAND_COMPLETE = "loseCommandComplete";
    static constexpr const char* CLOSE_LEVEL = "closeLevel";
    /// On the repository: the player has asked to leave the level.
    static constexpr const char* CLOSE_LEVEL_CLICK = "closeLevelClick";
};

}  // namespace game::match3
