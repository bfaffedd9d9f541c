#pragma once

#include "match3/generation/StoneGeneratorGroup.h"

namespace game::match3 {

class GameField;

/// Narrows down what may come to a cell by the stones around it.
class StoneGeneratorAreaFilter {
public:
    /// checkSquareNeighbours: squares of two by two are matches too.
    StoneGeneratorAreaFilter(const GameField& field, bool checkSquareNeighbours)
        : _field(field), _checkSquareNeighbours(checkSquareNeighbours) {}

    /// Leaves those that make no match there; isUnique: and, if there are any, that touch none of their kind.
    StoneGeneratorItems filterStoneTypesByNeighbours(int x, int y, const StoneGeneratorItems& stoneTypes,
                                                     bool isUnique) const;

    /// antiUnique: leaves those that make a pair with a neighbour but no match. For a fall it leaves all kinds that are
    /// beside the cell, each as often as it is there. Where there are none, and else, it leaves kinds that don't touch
    /// the cell.
    StoneGeneratorItems antiFilterStoneTypesByNeighbours(int x, int y, const StoneGeneratorItems& stoneTypes,
                                                         bool antiUnique, bool fall) const;

private:
    const GameField& _field;
    bool _checkSquareNeighbours;
};

}  // namespace game::match3
