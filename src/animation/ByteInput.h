#pragma once

#include <cstddef>

#include "platform/base/Object.h"

namespace game::animation {

/// Data that is read once, from its beginning to its end.
class ByteInput : public Object {
public:
    /// Throws std::runtime_error at the end.
    virtual std::byte readByte() = 0;
};

}  // namespace game::animation
