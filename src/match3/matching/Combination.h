#pragma once

#include <vector>

namespace game::match3 {

class GameStone;

/// A match, or a special move: a stone and those that explode with it.
class Combination {
public:
    GameStone* stone() const { return _stone; }
    const std::vector<GameStone*>& stones() const { return _stones; }

private:
    GameStone* _stone = nullptr;
    std::vector<GameStone*> _stones;
};

}  // namespace game::match3
