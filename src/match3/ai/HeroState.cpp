/*
 * Builds the shared states that characters are put into, each with its animation, its priority
 * and, where one is given, the state that comes after it. Looped states name no follow-up, while
 * most played once lead back to an idle state. The definitions run from top to bottom when the
 * program starts, so a follow-up defined further down would not be set yet when it is used.
 */
#include "match3/ai/HeroState.h"

namespace game::match3 {

namespace {

using State = HeroState::State;

constexpr bool QUEUED = true;

State looped(const char* animation, int priority, bool canBeQueued = false) {
    return make<StateDescription>(animation, StateDescription::Rules{nullptr, true, priority, canBeQueued});
}

State once(const char* animation, State& followUp, int priority, bool canBeQueued = false) {
    return make<StateDescription>(animation, StateDescription::Rules{followUp, false, priority, canBeQueued});
}

}  // namespace

// A state stands below its follow-up.

State HeroState::IDLE = looped("characterPassiveIdle", 0);
State HeroState::IDLE_ACTION = once("characterIdle", IDLE, 0);
State HeroState::LAST_5_MOVES_IDLE = looped("last5MovesIdle", 1);
State HeroState::LAST_5_MOVES_ACION_TO_WIN = once("last5MovesLastActionToWin", nullptr, 1, QUEUED);
State HeroState::LAST_5_MOVES = once("last5Moves", LAST_5_MOVES_IDLE, 1, QUEUED);
State HeroState::LAST_ACTION_TO_WIN = once("lastActionToWin", nullptr, 1, QUEUED);
// The same animation as LAST_ACTION_TO_WIN, but looped.
State HeroState::LAST_ACTION_TO_WIN_REPEAT = looped("lastActionToWin", 1, QUEUED);
State HeroState::CHANGE_STAGE_12 = once("changeSTG12", IDLE, 1, QUEUED);
State HeroState::CHANGE_STAGE_23 = once("changeSTG23", IDLE, 1, QUEUED);
State HeroState::PLAYER_LOSE = once("playerLoser", nullptr, 1, QUEUED);
State HeroState::BLOCKER_IDLE = looped("characterBlockerIdle", 2);
// Leads into a loop with the blocker in hand, which names no way out itself.
// BossFightSpawnBlockers ends it by playing SPAWN_BLOCKER or ABORT_SPAWN_BLOCKER, and both return
// to IDLE.
State HeroState::PREPARE_SPAWN_BLOCKER = once("prepareSpawnBlocker", BLOCKER_IDLE, 2, QUEUED);
State HeroState::SPAWN_BLOCKER = once("spawnBlocker", IDLE, 2);
State HeroState::ABORT_SPAWN_BLOCKER = once("abortSpawnBlocker", IDLE, 2);
State HeroState::COLLECT_ITEM_IDLE = looped("collectingItemIdle", 2);
State HeroState::COLLECT_ITEM = once("collectingItem", COLLECT_ITEM_IDLE, 2);
State HeroState::COLLECT_ITEM_FINISH = once("collectingItemFinished", IDLE, 2);
State HeroState::SUCCESSFUL_MOVE = once("successfulMove", IDLE, 1);
State HeroState::COLLECT_POSTER = once("collectingPoster", nullptr, 2);
State HeroState::COLLECT_POSTER_FINISH = once("collectingPosterFinished", IDLE, 2);
State HeroState::SPAWN_BONUS_IDLE = looped("idleSpawnBooster", 2);
State HeroState::PREPARE_SPAWN_BONUS = once("prepareSpawnBooster", SPAWN_BONUS_IDLE, 2, QUEUED);
State HeroState::SPAWN_BONUS = once("spawnBooster", IDLE, 2);
State HeroState::DAMAGE = once("damage", IDLE, 2);
// Equal to IDLE in animation and rules, but an object of its own.
State HeroState::BOSS_AI_IDLE = looped("characterPassiveIdle", 0);
State HeroState::BOSS_AI_DAMAGE_IDLE = looped("damageIdle", 0);
// Unlike DAMAGE, which plays the same animation and returns to IDLE, this one stays in the damaged
// loop; BOSS_AI_DAMAGE_OUT leads back to BOSS_AI_IDLE.
State HeroState::BOSS_AI_DAMAGE = once("damage", BOSS_AI_DAMAGE_IDLE, 2);
State HeroState::BOSS_AI_DAMAGE_OUT = once("damageOut", BOSS_AI_IDLE, 2);
State HeroState::CLICK_1 = once("characterClick1", IDLE, 2);
State HeroState::CLICK_2 = once("characterClick2", IDLE, 2);
State HeroState::CLICK_3 = once("characterClick3", IDLE, 2);
State HeroState::CHARACTER_IN = once("characterIn", IDLE, 2);
State HeroState::CHARACTER_OUT = once("characterOut", nullptr, 2);

}  // namespace game::match3
