#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Something that happens in a level at its time.
class BaseAction : public Object {};

}  // namespace game::match3
