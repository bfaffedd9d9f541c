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
    /// Radians by which one move turns it, clockwise on the screen; 0 for a platform that follows a path.
    float inTheta() const;
    /// Where its cells are after such a turn.
    Positions getRoteteCadidates() const;

    /// Where its first cell is after so many steps; none past the end of a one-way path.
    std::optional<Position> getNextPosition(size_t index) const;
    /// Whether its checker wants it to move.
    bool availableMove();

    /// The way of one of its cells in the last move, from where it stood before.
    Positions getMoveList(size_t index) const;
    /// Seconds that this way takes.
    float getMoveTime(size_t index) const;
    /// Seconds that the last move takes.
    float calcDuration() const;

    const PlatformData& data;
    /// The steps made so far.
    size_t currentIndex = 0;
    /// Where its cells are after each step of the move that is planned, or was made last.
    std::vector<Positions> moveCandidates;
    /// Where they were before the last move.
    Positions previousPositions;

private:
    int quarterTurns() const;

    std::vector<Position> _path;
};

}  // namespace game::match3
