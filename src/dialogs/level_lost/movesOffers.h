// Which offers of extra moves the LevelPrefailDialog makes.
#pragma once

#include <string_view>

#include "player/billing/BillingItem.h"

namespace game::dialogs {

// Names in the catalogue. Further video offers have names that contain VIDEO_MOVES_OFFER.
inline constexpr std::string_view PLAIN_MOVES_OFFER = "bonusMoves_lot1";
inline constexpr std::string_view ASK_MOVES_OFFER = "bonusMoves_lot2_profile4_ask";
inline constexpr std::string_view VIDEO_MOVES_OFFER = "bonusMoves_lot2_video";
inline constexpr std::string_view VIDEO_BOOSTER_MOVES_OFFER = "bonusMoves_lot2_video_booster";

/// Each is null where the catalogue has nothing suitable.
struct MovesOffers {
    /// Moves for coins.
    Ref<player::BillingItem> first;
    /// Moves for asking a friend, for a video, or for coins together with a booster that the player lacks.
    Ref<player::BillingItem> second;
};

/// To be called once for each opening of the dialog: it advances the rotation of video offers, and reprices the offer
/// for a first payment in the catalogue.
MovesOffers chooseMovesOffers(int level, bool isNearMiss);

}  // namespace game::dialogs
