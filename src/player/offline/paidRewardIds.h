#pragma once

#include <string>

namespace game::player {

/// The key of the user record that lists the ids of the rewards that the server has paid lately. They come with the
/// same reply, and are saved in the same record as the rewards. After an upload they tell the server which of its
/// replies have arrived.
inline constexpr const char* PAID_REWARD_IDS_KEY = "paidRewardIds";

/// Adds an id to the record.
void notePaidReward(const std::string& id);

}  // namespace game::player
