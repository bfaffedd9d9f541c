// The player and the made-up friends, who play one level a day, in the order of their stars.
#pragma once

#include "tools/standInServer/ServerPlayer.h"

namespace game::stand_in {

/// The ids by which the stand-in networks know them, too.
inline constexpr const char* MADE_UP_FRIENDS[] = {"Rosa", "Tom", "Vera", "Ilya"};

/// The tops of a run tell of the places gained since the last answer of the run before it.
void noteStartInTops();
/// Answers both "friends.top" and "leaderboard.top".
Value topByStars(const ServerPlayer& player);
/// The friends who have won the level.
Value levelTop(int level);

/// Has no tasks until the player is ranked.
Value leaderboardQuest(const ServerPlayer& player);
/// Throws std::runtime_error unless the reward is due.
Value claimLeaderboardReward(const Value& taskId);

}  // namespace game::stand_in
