#pragma once

namespace game::match3 {

/// The side of a cell, in pixels of the board.
inline constexpr float CELL = 64;

/// How long things on a board take. The logic reads these too, so they are the same with and without a picture.
struct M3GameConstants {
    // Durations, in seconds.

    /// The extra delay before a match that makes a bonus explodes.
    static constexpr float COMBINE_MAIN_DURATION = 0.2f;
    /// The extra delay before the stones that fly into that bonus explode.
    static constexpr float COMBINE_SECONDARY_DURATION = 0;

    /// The time for which a line or a bomb pushes the stones beside it, and locks the cells that it hits against swaps.
    static constexpr float EXPLODE_FORCE_TIME = 0;
    /// The time that a line explosion takes from one cell to the next.
    static constexpr float LINE_CELL_DELAY = 0.055f;
    static constexpr float BOMB_CELL_DELAY = 0.3f;

    /// The duration of a swap.
    static constexpr float SWAP_DURATION = 0.3f;
    /// How much later the stones of a swapped match of three explode for each cell between them and its first stone.
    static constexpr float SWAP_REGULAR_DELAY = 0;
    /// The duration of one step of a stone that moves straight.
    static constexpr float DURATION_STONE_MOVE = 0.3f;
    /// The time that two merging bonuses take to reach the point between them.
    static constexpr float DURATION_SUPER_MOVE = 0.25f;
    /// The time that the swap booster takes to exchange two stones.
    static constexpr float DURATION_GHOST_SWIPE = 1.8f;

    // The bounce of a stone that has landed: its height in pixels, its scale along the fall and across it, and its
    // seconds.

    static constexpr float BOUNCE_HEIGHT = 8;
    static constexpr float BOUNCE_SCALE_MAIN = 1;
    static constexpr float BOUNCE_SCALE_SECONDARY = 1;
    static constexpr float BOUNCE_TIME = 0.1875f;

    // Falling, in pixels of the board. The speed grows from cell to cell.

    static constexpr float STONE_SPEED = 350;
    static constexpr float GRAVITY = 600;
    static constexpr float MAX_SPEED = 1000;

    // How far lines and bombs push stones, in pixels; the current values turn this off.

    static constexpr float EXPLODE_FORCE_LINE = 0;
    static constexpr float EXPLODE_FORCE_BOMB = 0;
    /// The distance, in cells, at which a bomb's push has faded to nothing.
    static constexpr int EXPLODE_FORCE_BOMB_RADIUS = 0;

    // How the board shakes; the current values turn this off.

    static constexpr float SHAKE_TIME = 0;
    /// The shake amplitude in pixels, for a line and for a bomb.
    static constexpr float SHAKE_POWER = 0;
    static constexpr float SHAKE_POWER_BOMB = 0;
    /// The factor applied to the amplitude after each frame.
    static constexpr float SHAKE_SCALE = 0;
};

}  // namespace game::match3
