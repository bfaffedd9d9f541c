#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class Combination;

/// The player's move with a swipe stone.
class ExplodeSwipeCombinationAction : public BaseAction {
public:
    explicit ExplodeSwipeCombinationAction(Combination* combination) : _combination(combination) {}

    void execute() override;

private:
    Combination* _combination;
};

}  // namespace game::match3
