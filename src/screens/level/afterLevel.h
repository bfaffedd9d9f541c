// Where the player goes after a level.
#pragma once

#include "match3/levels/LocationData.h"
#include "platform/base/Object.h"

namespace game::player {
class UserGameEvent;
}

namespace game::screens {

/// The player's live event that is played in the level's location; null if there is none.
Ref<player::UserGameEvent> getCurLevelEvent(int level);

/// Whether the farm follows the level instead of the map: after a first win that has brought enough stars for a task,
/// when the map has nothing to show.
bool metaStateOpen(int level);

/// The level's location, or the player's last one if the level belonged to a live event that has no map any more.
Ref<const match3::LocationData> locationAfterLevel(int level);

}  // namespace game::screens
