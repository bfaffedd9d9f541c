#pragma once

#include <string_view>

namespace game::player {

class BillingItem;

/// Composes two named events that several dialogs send.
struct AmplitudeEventsSender {
    AmplitudeEventsSender() = delete;

    /// The player takes a reward of the seasonal event.
    static void eventComplete(const BillingItem& itemInfo);
    /// The player follows the link to another game.
    static void gameChangeEvent(std::string_view gameName);
};

}  // namespace game::player
