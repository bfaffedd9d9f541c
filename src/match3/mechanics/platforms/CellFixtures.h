#pragma once

#include "match3/board/GameCell.h"
#include "match3/board/PlatformData.h"

namespace game::match3 {

/// What belongs to a position of the board rather than to the cell that is there. It is noted before platforms move and
/// put back afterwards, except for what a platform's settings say that it carries along.
class CellFixtures {
public:
    /// `platform` has the cell; null for none.
    CellFixtures(const GameCell& cell, const PlatformData* platform);

    const PlatformData* platform() const { return _platform; }
    /// For a position that `mover` has left or entered. `other` is a second platform that did so too, or null.
    void restore(GameCell& to, const PlatformData& mover, const PlatformData* other) const;

private:
    const PlatformData* _platform;
    const Direction* _fallDirection;
    ClimbData* _climb;
    DropData* _dropData;
    ColumnData* _columnData;
    int _ghostSpawn;
    int _clinchId;
    int _teleportInId;
    int _teleportOutId;
    bool _isRuneEscape;
};

}  // namespace game::match3
