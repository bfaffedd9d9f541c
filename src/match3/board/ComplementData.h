#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace game::match3 {

/// A short text that flies over the board: praise for a move, or whose turn it is.
struct ComplementData {
    /// Selects the text's view.
    int id;
    /// The lowest score of a move that earns this praise.
    int from;
    std::string_view textId;
    uint32_t color;

    static const ComplementData USER_TURN, BOSS_TURN, WELL_PLAYED;
};

inline constexpr ComplementData ComplementData::USER_TURN{6, 0, "5", 0};
inline constexpr ComplementData ComplementData::BOSS_TURN{5, 0, "6", 0};
inline constexpr ComplementData ComplementData::WELL_PLAYED{7, 0, "7", 0};

}  // namespace game::match3
