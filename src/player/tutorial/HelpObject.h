#pragma once

#include <span>
#include <string>
#include <string_view>

namespace game::player {

/// A mechanic, a pair of bonuses or a booster that the help dialog can introduce. A level names it by its id.
struct HelpObject {
    int id = 0;
    /// The width of the board in its picture, in cells: 3 or 5.
    int fieldSize = 3;
    /// For level designers; the player never sees it.
    std::string_view label;
    /// Its animation in the library "GFX". The id of its text is "txtMessage_" and this name.
    std::string_view gfxAnimation;
    /// An animation of the library "common" that plays on top; empty for none.
    std::string_view commonAnimation = {};

    std::string gfxAramature() const { return "_" + std::string(gfxAnimation); }
    std::string commonArmature() const { return commonAnimation.empty() ? "" : "_" + std::string(commonAnimation); }

    /// NONE for an unknown id.
    static const HelpObject& getStartingHelpObjectById(int id);

    static const HelpObject& NONE;
    static const std::span<const HelpObject> ALL;
};

}  // namespace game::player
