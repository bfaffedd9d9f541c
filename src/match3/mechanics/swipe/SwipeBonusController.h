#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class Combination;

/// Adds what a swipe earned.
class SwipeBonusController : public Object {
public:
    virtual void updateCombination(Combination*) {}
};

}  // namespace game::match3
