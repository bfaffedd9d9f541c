#pragma once

namespace game::flow {

/// Requests the map at the player's last location. With `mayStartFirstLevel`, a player who has not won a level yet goes
/// straight into the first.
void enterGame(bool mayStartFirstLevel);

}  // namespace game::flow
