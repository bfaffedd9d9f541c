#pragma once

#include <string>
#include <vector>

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class GameStone;
class LevelRequirement;

/// Water, sand or ink has come onto these stones. Where that is an active task of a boss fight, the task grows by one
/// for each, and the boss's health by the task's damage. On other levels nothing happens.
class BlockersUpdateBossHealthAction : public BaseAction {
public:
    /// typeFill is the type or subtype of the goals that are about the blocker: "water", "destroySand", "ink_element".
    BlockersUpdateBossHealthAction(std::string typeFill, std::vector<GameStone*> stones)
        : _typeFill(std::move(typeFill)), _stones(std::move(stones)) {}

    void execute() override;

private:
    LevelRequirement* findRequirement(const GameStone& stone) const;

    std::string _typeFill;
    std::vector<GameStone*> _stones;
};

}  // namespace game::match3
