#pragma once

#include <string>

namespace game::player {

/// The key of the user record that lists the ids of the latest rewards that the server has paid. They come with the
/// same reply, and are saved in the same record as the rewards. After an upload they tell the server which rewards the
/// record lacks, because a reply was lost or because another device has got them.
inline constexpr const char* PAID_REWARD_IDS_KEY = "paidRewardIds";

/// Adds an id to the record.
void notePaidReward(const std::string& id);

}  // namespace game::player
