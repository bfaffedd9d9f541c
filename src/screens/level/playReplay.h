#pragma once

#include <string_view>

namespace game::screens {

/// Opens the level of a replay text (see match3/replay/ReplayCodes.h) and plays the recorded attempt again; an empty
/// text does nothing. With `skipDelays`, time jumps over the pauses between the moves. The replay uses none of the
/// player's lives or boosters, and leaves their choice of start boosters alone.
void playReplay(std::string_view text, bool skipDelays);

}  // namespace game::screens
