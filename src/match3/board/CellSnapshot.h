// The blocker layers of a cell and the state of its stone, to be put back later.
#pragma once

#include <optional>
#include <string>

#include "match3/board/StoneSnapshot.h"

namespace game::match3 {

class GameCell;

/// Puddles are not saved.
class CellSnapshot {
public:
    CellSnapshot(const GameCell& cell, std::string reasonName);

    /// The stone's state goes to the stone that the cell holds now.
    void applyToCell(GameCell* cell, bool applyToStoneToo = true) const;

    const std::string& reasonName() const { return _reasonName; }
    int iceLevel() const { return _iceLevel; }
    int inkLevel() const { return _inkLevel; }

private:
    std::string _reasonName;
    std::optional<StoneSnapshot> _stone;
    int _iceLevel;
    int _clinchId;
    int _inkLevel;
};

}  // namespace game::match3
