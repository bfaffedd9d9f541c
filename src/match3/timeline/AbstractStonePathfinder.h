#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class GameCell;
class GameField;

/// Lets stones fall and new ones come in.
class AbstractStonePathfinder : public Object {
public:
    virtual void setField(GameField*) {}
    virtual void buildTeleportsDirections() {}
    virtual void findSpawnPoint() {}
    /// Where stones that fall into a teleport come out; null for a teleport without an exit.
    virtual GameCell* getTeleportOutCell(const GameCell* /*entry*/) const { return nullptr; }
};

}  // namespace game::match3
