#pragma once

#include <string>

#include "display/tree/Sprite.h"

namespace game::board_view {

/// A speech bubble that calls for help. Its origin is the middle of the stone that speaks.
class FriendHelpHintObject : public display::Sprite {
public:
    explicit FriendHelpHintObject(std::string fontName) : _fontName(std::move(fontName)) {}
    void construct() override;
    void dispose() override;

    /// Pops up.
    void start();
    /// Shrinks, and then leaves its parent.
    void end();

private:
    std::string _fontName;
};

}  // namespace game::board_view
