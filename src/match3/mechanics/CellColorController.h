#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Paints cells in the colours of the two sides.
class CellColorController : public Object {
public:
    virtual void setupSource() {}
};

}  // namespace game::match3
