// Live events and chests in a given state, for the tests of their dialogs.
#pragma once

#include <string_view>

#include "player/dialogs/eventDialogs.h"
#include "player/events/UserGameEvent.h"

namespace game::test {

/// Gives the player a run of a shipped event that ends in two days, with this value of its counter.
Ref<player::UserGameEvent> runEvent(std::string_view name, int counter = 0, int id = 7);
Ref<player::EventRewardDialogParams> paramsOfEvent(std::string_view name, int counter = 0);

/// Gives the player a chest event with one chest, which is reached, and returns that. With 0 seconds it has no end.
Ref<player::EventWindowParams> runChestEvent(std::string_view type, int stage, int secondsLeft = 100'000);

/// A leaderboard of six, in which the player is third.
Value sampleLeague();

}  // namespace game::test
