#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Fights a boss who has goals of his own.
class BossFightController : public Object {
public:
};

}  // namespace game::match3
