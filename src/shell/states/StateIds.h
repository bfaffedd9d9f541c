#pragma once

#include <string_view>

namespace game::shell {

/// The ids by which the game's states are requested.
struct StateIds {
    StateIds() = delete;

    static constexpr const char* MAIN_MENU = "main_menu_state";
    static constexpr const char* MAP = "map_state";
    static constexpr const char* LEVEL = "level_state";
    static constexpr const char* TUTORIAL_LEVEL = "tutorial_level";
    static constexpr const char* FARM = "meta_state";
    static constexpr const char* PERFORMANCE_TEST = "perfomance_test";

    /// Whether a level is played in this state, with or without a tutorial.
    static bool isLevel(std::string_view id) { return id == LEVEL || id == TUTORIAL_LEVEL; }
    /// The same, or the performance test, which also shows a board.
    static bool hasBoard(std::string_view id) { return isLevel(id) || id == PERFORMANCE_TEST; }
};

}  // namespace game::shell
