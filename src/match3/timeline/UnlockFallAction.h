#pragma once

#include <vector>

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class GameStone;

/// The place of a stone that exploded becomes free, or the stone itself when something is left of it.
class UnlockFallAction : public BaseAction {
public:
    explicit UnlockFallAction(GameStone* stone) : _stone(stone) {}

    void execute() override;

private:
    GameStone* _stone;
};

/// Stones may fall and match again.
class UnlockStonesAction : public BaseAction {
public:
    explicit UnlockStonesAction(std::vector<GameStone*> stones) : _stones(std::move(stones)) {}

    void execute() override;

private:
    std::vector<GameStone*> _stones;
};

}  // namespace game::match3
