#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Decides which bonus a match earns.
class BonusCollector : public Object {
public:
};

}  // namespace game::match3
