#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class Combination;
class Explosion;

/// Lets matched craft stones gather the others into themselves.
class CraftController : public Object {
public:
    virtual void updateExplosion(Explosion*, const Combination&) {}
};

}  // namespace game::match3
