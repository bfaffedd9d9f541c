#pragma once

#include <cstddef>

#include "platform/base/Object.h"

namespace game::animation {

/// A byte stream that is read once, from beginning to end.
class ByteInput : public Object {
public:
    /// Throws std::runtime_error at the end.
    virtual std::byte readByte() = 0;
};

}  // namespace game::animation
