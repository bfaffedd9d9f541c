#pragma once

#include <string_view>

#include "platform/base/Object.h"
#include "platform/geom/Point.h"

namespace game::board_view {

/// Is told which mouse cursor would suit what the player is doing on the board. This game shows none, so it does
/// nothing.
class CursorManager : public Object {
public:
    /// The position is a point of the stage.
    void setCursor(std::string_view /*name*/, Point /*position*/) {}
    void hideCursor(bool /*remember*/ = false) {}
    void showLastCursor() {}
    /// Empty for none.
    std::string_view cursorName() const { return {}; }
};

}  // namespace game::board_view
