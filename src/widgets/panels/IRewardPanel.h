#pragma once

#include "display/tree/DisplayObject.h"

namespace game::widgets {

/// A panel that rewards can fly to.
class IRewardPanel {
public:
    /// What the flying icons aim at; null for the panel itself.
    virtual display::DisplayObject* getTargetIcon() const = 0;

protected:
    ~IRewardPanel() = default;
};

}  // namespace game::widgets
