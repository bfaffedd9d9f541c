#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class GameStone;

/// Grows flowers that ask for colours.
class FlowerController : public Object {
public:
    virtual void setupSource() {}
    virtual void updateSpawnFlower(GameStone*, bool /*random*/) {}
};

}  // namespace game::match3
