#pragma once

#include <string>
#include <string_view>

#include "player/rewards/Reward.h"

namespace game::player {

/// The mailbox of a location: a reward for collecting stars there.
struct MailBoxInfo {
    /// From a location's `mailBox`: the JSON text of a mailbox, or of a map from A/B group to mailbox in which "0"
    /// serves the groups that aren't named. Any other text gives an empty mailbox.
    explicit MailBoxInfo(std::string_view jsonString);

    bool hasRewards() const { return !rewards.empty(); }

    Rewards rewards;
    int needStars = 0;
    /// The key of the mailbox's texts.
    std::string translationId;
};

}  // namespace game::player
