#pragma once

#include <vector>

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class GameStone;

/// Shows a shuffle. On the board these stones have changed places already; until the player has seen it, none falls or
/// matches.
class ShuffleAction : public BaseAction {
public:
    explicit ShuffleAction(std::vector<GameStone*> stones) : _stones(std::move(stones)) {}

    void added() override;
    void execute() override;

private:
    std::vector<GameStone*> _stones;
};

}  // namespace game::match3
