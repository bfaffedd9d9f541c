#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class GameCell;
class GameStone;

/// Breaks columns.
class ColumnController : public Object {
public:
    virtual void setupSource() {}
    /// Whether the stone breaks as a piece of its cell's column. An empty stone becomes such a piece then.
    virtual bool availableExplode(GameCell*, GameStone*) { return false; }
};

}  // namespace game::match3
