#pragma once

#include "platform/geom/Rectangle.h"

namespace game::shell {

struct SafeAreaUtil {
    SafeAreaUtil() = delete;

    /// The area that no notch or round corner covers, in pixels from the top-left corner of the screen.
    static Rectangle safeArea();
};

}  // namespace game::shell
