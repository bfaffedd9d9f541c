// The shapes that a match can have. A table of them, the most valuable first, says what earns which bonus.
#pragma once

#include "match3/board/StoneEffect.h"

namespace game::match3 {

class Combination;

struct BonusShape {
    const StoneEffect* effect;
    /// Whether a match has the shape.
    bool (*check)(const Combination& combination);
};

// Sizes never count the centre: a row of four has three stones besides it.

namespace shapes {

/// Matches that never earn a bonus: those caused by a booster, and those whose centre has no colour or has already
/// exploded.
bool NoneChecker(const Combination& combination);
/// Six in a row, or five with a line across their middle stone, which is the centre.
bool SixLineChecker(const Combination& combination);
bool FiveLineChecker(const Combination& combination);
/// Any two lines of three that cross or meet.
bool BombChecker(const Combination& combination);
/// Two lines that end in the centre stone.
bool LChecker(const Combination& combination);
/// Two lines with the centre stone inside one of them.
bool TChecker(const Combination& combination);
/// Four in a column: the bonus clears the row across it.
bool HorizontalLineChecker(const Combination& combination);
/// Four in a row.
bool VerticalLineChecker(const Combination& combination);
/// Two by two.
bool SquareChecker(const Combination& combination);

}  // namespace shapes

}  // namespace game::match3
