#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

/// A level about coloured cells goes on after it was lost, and the player has none left to spread from, or the boss has
/// covered enough of them: the hero throws rockets that paint some.
class CreateColorCellsAction : public BaseAction {
public:
    void execute() override;

private:
    bool hasBossWon() const;
    bool isNeeded() const;
    void resetCheckers();
};

}  // namespace game::match3
