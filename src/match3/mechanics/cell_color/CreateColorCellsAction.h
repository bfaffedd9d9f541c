#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

/// A level about coloured cells goes on after it was lost, and the player has none left to spread from: the hero throws
/// rockets that paint some.
class CreateColorCellsAction : public BaseAction {
public:
    void execute() override;

private:
    bool isNeeded() const;
    void resetCheckers();
};

}  // namespace game::match3
