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

    /// Keeps the items that make no match at the cell. With isUnique it narrows them to those that touch no stone of
    /// their type, if there are any.
    StoneGeneratorItems filterStoneTypesByNeighbours(int x, int y, const StoneGeneratorItems& stoneTypes,
                                                     bool isUnique) const;

    /// With antiUnique, keeps the items that make a pair with a neighbour but no match. For a fall it keeps all kinds
    /// that are beside the cell, each as often as it is there. If there are none, or without antiUnique, it keeps kinds
    /// that don't touch the cell.
    StoneGeneratorItems antiFilterStoneTypesByNeighbours(int x, int y, const StoneGeneratorItems& stoneTypes,
                                                         bool antiUnique, bool fall) const;

private:
    const GameField& _field;
    bool _checkSquareNeighbours;
};

}  // namespace game::match3
