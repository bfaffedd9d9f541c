// Tournaments. The player's league plays for places, whose numbers decide about the prizes and the next league.
#pragma once

#include "player/events/UserGameEvent.h"

namespace game::stand_in {

/// The leaderboard, as "event.leaderBoard" gives it. The player's rivals are made up: their points grow evenly until
/// the end of the tournament, and are the same in each, so the player's place depends on the player's points alone.
Value tournamentTop(const player::UserGameEvent& tournament);

/// The player's league, in the form in which a response tells it. Everybody begins in the first.
Value playersLeague();

/// Moves the player to the league that the place in this finished tournament has earned.
void changeLeague(const player::UserGameEvent& tournament);

}  // namespace game::stand_in
