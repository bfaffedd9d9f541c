#pragma once

#include <string_view>

#include "player/analytics/Area.h"

namespace game::player {

/// Reports presses of buttons as design events, whose names tell the dialog or the screen.
struct CategoryInterface {
    CategoryInterface() = delete;

    static void clickButton(std::string_view prefix, std::string_view btnName, const Area& area = {}, double value = 1);
    static void buttonClickDialog(std::string_view btnName, const Area& area = {});
    /// A dialog shows a button that it doesn't always have, such as the offer of a video.
    static void buttonGenerateDialog(std::string_view btnName, const Area& area = {}, double value = 1);
    static void buttonClickState(std::string_view btnName, const Area& area = {}, double value = 1);
    /// A location in the tree of locations.
    static void treeCatClick(bool opened, bool exist, int catId);
    static void treeLockCatClick(int catId);
    /// A named event with the level that is being played, and the last error.
    static void helpButtonPressed();

    /// "Interface:Map:", by the current state.
    static std::string getStatePrefix();
    /// "Interface: shop:", by the analytics key of the top dialog; without one, the state's prefix.
    static std::string getDialogPrefix();
};

}  // namespace game::player
