#pragma once

#include <string_view>

namespace game::board_view {

/// The layers in which stones and their covers are drawn, from bottom to top.
enum class StoneSubLayer { Bottom, Middle, Flower, Sand, Net, Ink, Amber, Ghost, Lever, Motion, Top };

constexpr std::string_view nameOf(StoneSubLayer layer) {
    constexpr std::string_view NAMES[] = {
        "layer_field_stone_bottom",        "layer_field_stone_middle",      "layer_field_stone_flower",
        "layer_field_stone_blocker_sand",  "layer_field_stone_blocker_net", "layer_field_stone_blocker_ink",
        "layer_field_stone_blocker_amber", "layer_field_stone_ghost",       "layer_field_stone_lever",
        "layer_field_stone_motion",        "layer_field_stone_top",
    };
    return NAMES[static_cast<int>(layer)];
}

}  // namespace game::board_view
