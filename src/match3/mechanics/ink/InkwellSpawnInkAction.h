#pragma once

#include <vector>

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class GameCell;
class GameStone;

struct InkwellSpawnData {
    std::vector<GameStone*> inkwells;
    /// The cells to ink, grouped by inkwell: the first `count` belong to the first one, and so on.
    std::vector<GameCell*> cells;
    int count = 1;
};

/// Shows how inkwells splash their ink, which is on the cells already. The player waits from the moment this is queued
/// until the last drop has landed.
class InkwellSpawnInkAction : public BaseAction {
public:
    explicit InkwellSpawnInkAction(InkwellSpawnData data) : _data(std::move(data)) {}

    void added() override;
    void execute() override;

private:
    float showEffectToCell(const GameStone& inkwell, GameCell* cell);

    InkwellSpawnData _data;
};

}  // namespace game::match3
