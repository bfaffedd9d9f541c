#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Breaks the barriers beside an explosion.
class BarrierExploder : public Object {
public:
};

}  // namespace game::match3
