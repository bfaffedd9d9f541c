#pragma once

#include "platform/geom/Point.h"

namespace game::match3 {

/// How motion stones pace their steps, to go with one set of animations. Times are in seconds.
struct MotionMoveStyle {
    /// The stone takes each step by itself, with pauses.
    static const MotionMoveStyle PLAIN;
    /// The stone walks straight runs without a pause, as in this game.
    static const MotionMoveStyle LINED;

    /// The pause before a step of each type.
    struct Delays {
        float moved = 0;
        /// The pause before a move that isn't the first step of its walk.
        float movedFast = 0;
        float finish = 0;
        float portal = 0;
        float blocked = 0;
    } delays;
    /// Pixels from the middle of a portal to where a stone goes in.
    Point portalInViewMargin;
    float portalOutDuration;
    float finishDuration;
    /// Whether the finish is shown from eight directions, not four.
    bool finishDiagonals;
    /// Whether the steps of straight runs get a MotionSwap::typeLine.
    bool marksLines;
};

inline constexpr MotionMoveStyle MotionMoveStyle::PLAIN{
    .delays = {.moved = 0.8f, .movedFast = 0.1f, .finish = 0.1f, .portal = 0.4f, .blocked = 0.5f},
    .portalInViewMargin = {-10, 31},
    .portalOutDuration = 1.75f,
    .finishDuration = 3.48f,
    .finishDiagonals = false,
    .marksLines = false,
};

inline constexpr MotionMoveStyle MotionMoveStyle::LINED{
    .delays = {.moved = 0.06f, .movedFast = 0.06f},
    .portalInViewMargin = {-32, 32},
    .portalOutDuration = 1.86f,
    .finishDuration = 2.23f,
    .finishDiagonals = true,
    .marksLines = true,
};

}  // namespace game::match3
