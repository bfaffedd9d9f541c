#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class Explosion;

/// Leaves puddles where glass breaks.
class GlassController : public Object {
public:
    virtual void updatePuddle(Explosion*) {}
};

}  // namespace game::match3
