#pragma once

#include <optional>
#include <vector>

#include "match3/board/PlatformData.h"
#include "match3/mechanics/activation/Carrier.h"

namespace game::match3 {

/// A piece of the board that travels over holes, or turns about its first cell. The cell objects themselves move.
class Platform : public Carrier {
public:
    /// One position for each of its cells, in their order.
    using Positions = std::vector<Position>;

    Platform(const PlatformData& settings, std::vector<GameCell*> cells, const LevelCounter& counter);

    Positions positions() const;

    bool turns() const;
    /// The angle of one turn in radians, clockwise on the screen; 0 for a platform that follows a path.
    float inTheta() const;
    /// The positions of its cells after such a turn.
    Positions getRoteteCadidates() const;

    /// The position of its first cell after this many steps; none past the end of a one-way path.
    std::optional<Position> getNextPosition(size_t index) const;
    /// Whether the platform is due to move.
    bool availableMove();

    /// The positions that one of its cells passed in the last move, beginning with the old one.
    Positions getMoveList(size_t index) const;
    /// The seconds that this way takes.
    float getMoveTime(size_t index) const;
    /// Seconds that the last move takes.
    float calcDuration() const;

    const PlatformData& data;
    /// The number of steps made so far.
    size_t currentIndex = 0;
    /// The positions of its cells after each step of the planned move, or of the last one.
    std::vector<Positions> moveCandidates;
    /// The positions of its cells before the last move.
    Positions previousPositions;

private:
    int quarterTurns() const;

    std::vector<Position> _path;
};

}  // namespace game::match3
