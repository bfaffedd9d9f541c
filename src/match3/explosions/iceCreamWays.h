// The paths of rolling ice creams. The rules take their timing from these paths, and the views follow them.
#pragma once

#include <optional>

#include "match3/board/Position.h"
#include "match3/generation/Area.h"

namespace game::match3 {

class Direction;
class Explosion;
class GameStone;

/// The seconds that an ice cream takes for one cell. It explodes a stone on reaching its edge.
inline constexpr float ROLL_CELL_DELAY = 0.18f;
inline constexpr float ROLL_HALF_CELL_DELAY = 0.09f;

/// The path of one ice cream, to a cell beyond the edge.
struct Roll {
    Position from;
    Position to;
    const Direction* direction;
    /// Seconds until it sets off.
    float delay = 0;

    float duration() const { return ROLL_CELL_DELAY * Position::distance(from, to); }
    /// Seconds until it hits a stone there, with its delay.
    float reaches(Position cell) const {
        return ROLL_CELL_DELAY * Position::distance(from, cell) + ROLL_HALF_CELL_DELAY + delay;
    }
};

/// The stone that rolls, out of the two stones of a roll.
const GameStone& iceCreamOf(const Explosion& roll);
/// The roll towards the stone that the ice cream was swapped with; nullopt if there is none.
std::optional<Roll> rollOf(const Explosion& roll, const Area& area);

/// Ice creams sweep the board in strips of three: first upwards, from the right strip to the left one, then to the
/// left, from the bottom strip to the top one. A cell that is hit twice is hit once by each pass.
class Sweep {
public:
    /// Seconds from the swap with a colour bomb until the first ice cream starts.
    static constexpr float START_DELAY = 1.5f;

    enum Pass { Upwards, Leftwards };

    Sweep(const Area& area, Pass pass);

    int strips() const { return _strips; }
    /// Strips count from the left, or from the top.
    Roll roll(int strip) const;
    /// Seconds from the first ice cream's start until this pass hits the cell.
    float reaches(Position cell) const;

private:
    Area _area;
    Pass _pass;
    int _strips;
    /// 1 where a single column or row would be left over: the first strip then begins one cell outside of the area.
    int _shift;
};

}  // namespace game::match3
