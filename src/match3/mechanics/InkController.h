/*
 * Declares two hooks for ink whose empty bodies do nothing unless a subclass overrides them.
 */
#pragma once

#include "match3/mechanics/CycleStartEndMechanicBase.h"

namespace game::match3 {

/// Spreads ink.
class InkController : public CycleStartEndMechanicBase {
public:
    virtual void updateInkCounter() {}
    virtual void updateInkElementsCount(bool /*onInitialise*/) {}
};

}  // namespace game::match3
