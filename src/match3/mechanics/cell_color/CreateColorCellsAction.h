#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

/// A level about coloured cells goes on after it was lost by them: the player has none left to spread from, or a boss
/// has covered the board. The hero throws rockets that paint some.
class CreateColorCellsAction : public BaseAction {
public:
    void execute() override;

private:
    int cellsToPaint() const;
    int cellsToTakeFromBoss() const;
    void resetCheckers();
};

}  // namespace game::match3
