#pragma once

#include "match3/generation/Selectors.h"
#include "platform/base/Object.h"

namespace game::match3 {

class CellColor;

/// Opens chests.
class ChestController : public Object {
public:
    virtual void setLevel() {}
    virtual void updateChests() {}
    /// Whether a chest may still bring the colour.
    virtual bool haveCellColor(const CellColor*, SelectType) const { return false; }
};

}  // namespace game::match3
