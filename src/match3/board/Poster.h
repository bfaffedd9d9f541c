// A picture that lies under the ice of a block of cells until the player has cleared it.
#pragma once

#include "match3/board/Position.h"
#include "platform/base/OrderedMap.h"

namespace game::match3 {

class FieldTable;
class GameCell;

class Poster {
public:
    Poster(GameCell* topLeft, GameCell* bottomRight);

    /// The index of a size in the table of posters, from 1, in either orientation; 0 for other sizes.
    static int calculationIndexSize(Size size);
    /// The scale at which the picture of a cleared poster flies off.
    static double getScaleBySize(Size size);

    /// Looks anew at which cells are covered. Nothing is known of them before. The cells that it had keep their
    /// marks until clearCellsFromPoster(), which comes first when it has moved.
    void updateHealthAreas(const FieldTable& table);
    /// Uncovers a cell; returns false if it wasn't covered.
    bool hit(GameCell* cell);
    /// Covers an uncovered cell again.
    void addHealth(GameCell* cell);
    bool hasOpenedCell() const;
    void clearCellsFromPoster();

    bool hitTestInPosition(Position position) const;
    bool hitTestPoster(const Poster& other) const;

    /// Moves the poster with its cells; call updateHealthAreas() afterwards.
    void setPosition(GameCell* topLeft, GameCell* bottomRight);

    GameCell* cellTopLeft() const { return _cellTopLeft; }
    GameCell* cellBottomRight() const { return _cellBottomRight; }
    Size size() const { return _size; }
    int indexSize() const { return _indexSize; }
    /// How many cells are still covered.
    int health() const { return _health; }
    /// Whether each cell is covered.
    const OrderedMap<GameCell*, bool>& cells() const { return _cells; }

private:
    GameCell* _cellTopLeft;
    GameCell* _cellBottomRight;
    Size _size;
    int _indexSize;
    int _health = 0;
    OrderedMap<GameCell*, bool> _cells;
};

}  // namespace game::match3
