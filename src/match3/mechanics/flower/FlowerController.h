#pragma once

#include <vector>

#include "platform/base/Object.h"

namespace game::match3 {

class Explosion;
class GameStone;
class StoneType;

/// How many of the flowers' open places ask for a colour.
struct ActiveFlowerCount {
    const StoneType* stoneType;
    int count;
};

/// Grows flowers that ask for colours.
class FlowerController : public Object {
public:
    virtual void setupSource() {}
    /// Whether an explosion may hit its stone.
    virtual bool availableExplode(Explosion*) { return true; }
    virtual void update(Explosion*) {}
    virtual void updateSpawnFlower(GameStone*, bool /*random*/) {}
    /// Another part of the board comes into sight.
    virtual void updateCrateFlowers(bool /*forceVisible*/) {}
    /// In what the camera shows.
    virtual std::vector<ActiveFlowerCount> activeFlowerTypes() { return {}; }

    /// Which of the colours that a flower still asks for the stone has; -1 for none. No stone stands for a random one.
    static int indexOfFlowerColor(const GameStone* gameStone, const GameStone* flowerStone);
};

}  // namespace game::match3
