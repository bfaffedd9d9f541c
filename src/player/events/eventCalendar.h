// When live events run. All times are seconds on the server's clock.
#pragma once

#include <optional>

#include "player/events/GameEventData.h"

namespace game::player {

/// How long a run that starts now lasts; 0 for an event without duration. A run on the event's one weekday is counted
/// from the start of the day, so the result is 0 or less once that day's window has passed.
int calcDurationForEvent(const GameEventData& definition);

/// The first time, from `earliest` on, at which the definition's dates, weekdays and weeks let it start. Nothing when
/// that lies past its last date. The search gives up after 60 days.
std::optional<int64_t> findNextStart(const GameEventData& definition, int64_t earliest);
/// The same, and logs the result.
std::optional<int64_t> calcEventNextStartTimeUnixTimeSeconds(const GameEventData& definition, int64_t earliest);

}  // namespace game::player
