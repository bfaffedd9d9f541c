#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Spreads ink.
class InkController : public Object {
public:
    virtual void updateInkCounter() {}
    virtual void updateInkElementsCount(bool /*onInitialise*/) {}
};

}  // namespace game::match3
