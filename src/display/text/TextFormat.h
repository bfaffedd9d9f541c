#pragma once

#include <string>

#include "display/text/HAlign.h"
#include "display/text/VAlign.h"
#include "platform/geom/Point.h"

namespace game::display {

/// How a text is laid out in its box.
struct TextFormat {
    float width = 0;
    float height = 0;
    float fontSize = 12;  ///< points; a negative value is a multiple of the font's native size
    std::string hAlign{HAlign::CENTER};
    std::string vAlign{VAlign::CENTER};
    bool autoScale = false;  ///< smaller letters where the box is too small
    float leading = 0;       ///< between the lines, in the font's units
    float lineHeight = 0;    ///< 0 for the font's own
    Point align = {};        ///< the point of the box that lies at the text field's position
};

}  // namespace game::display
