#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class Combination;
class Explosion;

/// A craft stone of two levels or more that is matched stays, and gathers the others into itself.
class CraftController : public Object {
public:
    void updateExplosion(Explosion* explosion, const Combination& combination);
};

}  // namespace game::match3
