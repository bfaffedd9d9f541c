#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace game::display {

/// An effect around the letters of a text.
struct TextStyle {
    static constexpr std::string_view STYLE_GLOW = "glow";
    static constexpr std::string_view STYLE_SHADOW = "dropShadow";

    float x = 0;  ///< where the shadow falls, in points
    float y = 0;
    float strength = 0;  ///< of the shadow
    float blur = 0;      ///< points
    std::string type;    ///< an unknown type has no effect
    uint32_t color = 0;
};

}  // namespace game::display
