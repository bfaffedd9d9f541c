#pragma once

#include <algorithm>
#include <array>
#include <span>
#include <string_view>

namespace game::match3 {

/// The names of the boosters, as the player's stock, the shop and the server know them.
struct BoosterNames {
    BoosterNames() = delete;

    static constexpr const char* WAND = "wand";
    static constexpr const char* MOVE = "move";
    static constexpr const char* PAW = "paw";
    static constexpr const char* LOLLIPOP = "lollipop";
    static constexpr const char* BONUS_MOVES = "bonusMoves";
    static constexpr const char* BONUS_ASKED_MOVES = "bonusAskedMoves";
    static constexpr const char* EFFECT_MOVES = "effectMoves";

    static constexpr std::array<std::string_view, 11> BOOSTERS_LIST{WAND,
                                                                    MOVE,
                                                                    PAW,
                                                                    BONUS_MOVES,
                                                                    BONUS_ASKED_MOVES,
                                                                    LOLLIPOP,
                                                                    "makeSuper",
                                                                    "makeIceCream",
                                                                    "explodeSquare",
                                                                    "makeLine",
                                                                    "makeBomb"};
    /// The boosters that are aimed at the board.
    static constexpr std::array<std::string_view, 4> BOOSTERS_FIELD_LIST{WAND, MOVE, PAW, LOLLIPOP};
    static constexpr std::array<std::string_view, 4> BOOSTERS_MOVES_LIST{BONUS_MOVES, BONUS_ASKED_MOVES,
                                                                         "bonus_moves_wand", EFFECT_MOVES};
    /// The boosters that are put on the board before the first move, and the same when a video or a lesson has
    /// paid for them.
    static constexpr std::array<std::string_view, 5> START_BOOSTERS_LIST{"makeSuper", "makeIceCream", "explodeSquare",
                                                                         "makeLine", "makeBomb"};
    static constexpr std::array<std::string_view, 5> START_VIDEO_BOOSTERS_LIST{
        "makeSuper_video", "makeIceCream_video", "explodeSquare_video", "makeLine_video", "makeBomb_video"};

    static bool contains(std::span<const std::string_view> list, std::string_view name) {
        return std::ranges::find(list, name) != list.end();
    }
    static bool isBonusMoves(std::string_view name) { return contains(BOOSTERS_MOVES_LIST, name); }
};

}  // namespace game::match3
