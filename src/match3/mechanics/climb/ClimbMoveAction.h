#pragma once

#include <vector>

#include "match3/mechanics/climb/ClimbViewActions.h"
#include "match3/timeline/BaseAction.h"

namespace game::match3 {

/// Shows the steps of climbers, and keeps them and the stones they passed from falling and matching meanwhile.
class ClimbMoveAction : public BaseAction {
public:
    explicit ClimbMoveAction(std::vector<ClimbStoneMoveData> climsToMove) : _climsToMove(std::move(climsToMove)) {}

    void added() override;
    void execute() override;

private:
    std::vector<ClimbStoneMoveData> _climsToMove;
    std::vector<GameStone*> _stones;
};

}  // namespace game::match3
