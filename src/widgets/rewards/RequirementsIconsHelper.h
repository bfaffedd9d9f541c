#pragma once

#include <string>
#include <string_view>

#include "platform/base/Log.h"

namespace game::widgets {

/// Names the pictures of level goals in the atlas "UI_ATLAS".
struct RequirementsIconsHelper {
    RequirementsIconsHelper() = delete;

    /// The key is the goal's type, "_" and its stone or subtype. A key without a picture of its own gives a star.
    static std::string getIconByName(std::string_view /*key*/) {
        notBuiltYet("the table and the pictures of goals");
        return "StarProgressInner";
    }
};

}  // namespace game::widgets
