#pragma once

namespace game::board_view {

class ArmaturePool;

/// Asks for the ids that a board can't do without, so that a lack shows while the game loads and not in the middle of a
/// move. Throws std::invalid_argument for the first that is missing.
void checkGraphics(const ArmaturePool& pool);

}  // namespace game::board_view
