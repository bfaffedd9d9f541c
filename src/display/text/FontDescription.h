#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/geom/Rectangle.h"

namespace game::display {

/// The content of a font's XML file, in the BMFont format. The file's scale, if any, is already divided out of all
/// numbers.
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
    std::optional<float> outline;  ///< the distance range around a letter's edge, in a distance-field font
    std::vector<Char> chars;

    /// Throws std::invalid_argument for an unusable description.
    static FontDescription parse(std::string_view xml);
};

}  // namespace game::display
