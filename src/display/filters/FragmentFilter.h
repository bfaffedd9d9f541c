#pragma once

#include "platform/base/Object.h"

namespace game::display {

class DisplayObject;

/// Draws its target into a picture, works on that, and shows it in place of the target, below or above it.
class FragmentFilter : public Object {
public:
    /// What DisplayObject::setFilter() calls. Null gives the old target back its own look.
    virtual void setTarget(DisplayObject* target) = 0;
};

}  // namespace game::display
