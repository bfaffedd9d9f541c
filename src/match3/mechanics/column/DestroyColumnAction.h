#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class Explosion;
class GameCell;
struct ColumnData;

/// A column whose last level was taken frees its cells, and is scored and counted.
class DestroyColumnAction : public BaseAction {
public:
    /// Takes the cell that was hit last, and that explosion.
    DestroyColumnAction(ColumnData* column, GameCell* cell, Explosion* explosion)
        : _column(column), _cell(cell), _explosion(explosion) {}

    void execute() override;

private:
    void freeCells();

    ColumnData* _column;
    GameCell* _cell;
    Explosion* _explosion;
};

}  // namespace game::match3
