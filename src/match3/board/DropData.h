#pragma once

#include <vector>

#include "match3/board/CellDropArrowType.h"

namespace game::match3 {

class GameStone;

/// The arrow of a cell where new stones enter the board.
struct DropData {
    DropData(const CellDropArrowType* type, std::vector<GameStone*> stones) { update(type, std::move(stones)); }

    const CellDropArrowType* getDropArrow() const { return _dropArrowType; }
    void setDropArrow(const CellDropArrowType* type) { _dropArrowType = type; }
    /// The stones that a special arrow shows; empty for none.
    const std::vector<GameStone*>& getSpecialDropStones() const { return _specialDropStones; }

    void update(const CellDropArrowType* type, std::vector<GameStone*> stones) {
        _dropArrowType = type;
        _specialDropStones = std::move(stones);
    }

private:
    const CellDropArrowType* _dropArrowType = nullptr;
    std::vector<GameStone*> _specialDropStones;
};

}  // namespace game::match3
