#pragma once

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
};

}  // namespace game::shell
