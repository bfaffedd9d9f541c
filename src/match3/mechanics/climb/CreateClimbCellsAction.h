#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class GameCell;

/// A level about climbers goes on after it was lost, and all their spawn cells are closed: one opens again.
class CreateClimbCellsAction : public BaseAction {
public:
    void execute() override;

private:
    void showEnd(const GameCell* spawn);
};

}  // namespace game::match3
