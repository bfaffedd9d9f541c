#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

/// Breaks columns.
class ColumnController : public Object {
public:
};

}  // namespace game::match3
