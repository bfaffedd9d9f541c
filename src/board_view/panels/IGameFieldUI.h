#pragma once

namespace game::board_view {

/// The panels around the board, as far as the board has to do with them. This one has none.
class IGameFieldUI {
public:
    virtual ~IGameFieldUI() = default;

    /// No button answers while a finger is on the board.
    virtual void enableClicks() {}
    virtual void disableClicks() {}
};

}  // namespace game::board_view
