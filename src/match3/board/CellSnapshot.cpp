/*
 * Copies a cell's layers by value, and its stone's state if there is one, and writes them back on
 * request.
 */
#include "match3/board/CellSnapshot.h"

#include "match3/board/GameCell.h"

namespace game::match3 {

CellSnapshot::CellSnapshot(const GameCell& cell, std::string reasonName)
    : _reasonName(std::move(reasonName)), _iceLevel(cell.iceLevel), _clinchId(cell.clinchId), _inkLevel(cell.inkLevel) {
    if (cell.getStone()) {
        // Reads the member, since the parameter has already been moved from.
        _stone.emplace(*cell.getStone(), _reasonName);
    }
}

void CellSnapshot::applyToCell(GameCell* cell, bool applyToStoneToo) const {
    if (!cell) {
        return;
    }
    cell->iceLevel = _iceLevel;
    cell->clinchId = _clinchId;
    cell->inkLevel = _inkLevel;
    // If the cell was empty when saved, a stone that it holds now is left unchanged.
    if (applyToStoneToo && _stone) {
        _stone->applyToStone(cell->getStone());
    }
}

}  // namespace game::match3
