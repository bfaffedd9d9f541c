#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/geom/Rectangle.h"

namespace game::display {

/// What the XML file beside a font's picture says, in the widespread BMFont layout. The scale that the file may give is
/// taken out of all numbers already.
struct FontDescription {
    struct Char {
        int id = 0;
        Rectangle region;  ///< in the picture
        float xOffset = 0;
        float yOffset = 0;
        float xAdvance = 0;
    };

    std::string face;
    float size = 0;
    float lineHeight = 0;
    float baseline = 0;
    std::optional<float> outline;  ///< how far a distance-field font measures around a letter's edge
    std::vector<Char> chars;

    /// Throws std::invalid_argument with one clear message for whatever no font can be made of.
    static FontDescription parse(std::string_view xml);
};

}  // namespace game::display
