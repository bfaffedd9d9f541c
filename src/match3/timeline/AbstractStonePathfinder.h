#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class GameField;

/// Lets stones fall and new ones come in.
class AbstractStonePathfinder : public Object {
public:
    virtual void setField(GameField*) {}
    virtual void buildTeleportsDirections() {}
    virtual void findSpawnPoint() {}
};

}  // namespace game::match3
