#pragma once

#include <vector>

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class GameStone;

/// Frees the cell of an exploded stone, or unlocks the stone itself if it survived.
class UnlockFallAction : public BaseAction {
public:
    explicit UnlockFallAction(GameStone* stone) : _stone(stone) {}

    void execute() override;

private:
    GameStone* _stone;
};

/// Lets stones fall and match again.
class UnlockStonesAction : public BaseAction {
public:
    explicit UnlockStonesAction(std::vector<GameStone*> stones) : _stones(std::move(stones)) {}

    void execute() override;

private:
    std::vector<GameStone*> _stones;
};

}  // namespace game::match3
