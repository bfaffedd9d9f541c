#pragma once

#include <span>
#include <string_view>

#include "platform/base/Bytes.h"

namespace game::animation {

struct BytesType {
    BytesType() = delete;

    /// What kind of file begins with these bytes: "atf", "swf", "zip", "png" or "jpg"; empty for any other.
    static std::string_view getType(std::span<const std::byte> bytes);
};

}  // namespace game::animation
