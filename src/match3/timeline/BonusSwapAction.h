#pragma once

#include <vector>

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class GameStone;

/// The booster that lets any two stones change places, whether they match there or not. It costs no move.
class BonusSwapAction : public BaseAction {
public:
    BonusSwapAction(GameStone* stone1, GameStone* stone2) : _stones{stone1, stone2} {}

    /// Swaps the stones, and runs once more when they have arrived.
    void execute() override;

protected:
    /// Shows the stones change places, and returns the seconds that this takes.
    virtual float makeAnimation(GameStone* stone1, GameStone* stone2);

private:
    void swap();
    void startExplosions();

    std::vector<GameStone*> _stones;
    bool _isSwapped = false;
};

}  // namespace game::match3
