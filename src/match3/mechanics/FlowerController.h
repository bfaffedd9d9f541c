#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class GameStone;

/// Grows flowers that ask for colours.
class FlowerController : public Object {
public:
    virtual void setupSource() {}
    virtual void updateSpawnFlower(GameStone*, bool /*random*/) {}

    /// Which of the colours that a flower still asks for the stone has; -1 for none. No stone stands for a random one.
    static int indexOfFlowerColor(const GameStone* gameStone, const GameStone* flowerStone);
};

}  // namespace game::match3
