// The move of a boss who plays. It begins between two cycles: he thinks, his hand shows the move, and only the swap
// opens his own cycle.
#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class BossAIHintManager;
class Combination;
class GameStone;

/// Lets the boss's hints manager choose a move, and queues it so that he seems to think for a second at least. Without
/// any move the turn goes back to the player.
class BossAIMoveAction : public BaseAction {
public:
    explicit BossAIMoveAction(BossAIHintManager& manager) : _manager(manager) {}
    void execute() override;

private:
    BossAIHintManager& _manager;
};

/// Announces the chosen move and queues it.
class BossAIMoveCombinationAction : public BaseAction {
public:
    explicit BossAIMoveCombinationAction(Combination* combination) : _combination(combination) {}
    void execute() override;

private:
    void swipe(bool speedUp);

    Combination* _combination;
};

/// Makes the swap and starts the boss's cycle.
class BossAISwapAction : public BaseAction {
public:
    BossAISwapAction(GameStone* stone1, GameStone* stone2) : _stone1(stone1), _stone2(stone2) {}
    void execute() override;

private:
    GameStone* _stone1;
    GameStone* _stone2;
};

}  // namespace game::match3
