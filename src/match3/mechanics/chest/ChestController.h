#pragma once

#include "match3/generation/Selectors.h"
#include "match3/mechanics/CycleEndMechanicBase.h"

namespace game::match3 {

class CellColor;
class Explosion;

/// Opens chests.
class ChestController : public CycleEndMechanicBase {
public:
    virtual void setLevel() {}
    virtual void updateChests() {}
    /// Whether a chest may still bring the colour.
    virtual bool haveCellColor(const CellColor*, SelectType) const { return false; }
    virtual void update(Explosion*) {}
    /// One waits to open; the level isn't judged before.
    virtual bool isWaitedChest() const { return false; }
};

}  // namespace game::match3
