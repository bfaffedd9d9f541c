#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class CellColor;
class Explosion;

/// Paints cells in the colours of the two sides.
class CellColorController : public Object {
public:
    virtual void setupSource() {}
    /// An explosion reached a cell.
    virtual void update(Explosion*) {}
    /// Settles which colour the explosions of a match spread.
    virtual void updateExplosion(Explosion*) {}
    /// The colour that a bonus carries on; null for none. The parent may be null.
    virtual const CellColor* distributeColorExplosion(Explosion* /*parent*/, Explosion* /*child*/) { return nullptr; }
};

}  // namespace game::match3
