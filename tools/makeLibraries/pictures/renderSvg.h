// From SVG text to pixels, through librsvg and the render cache. Failures throw std::runtime_error.
#pragma once

#include <string>

#include "tools/makeLibraries/pictures/Cutout.h"

namespace game::tools {

struct Svg {
    std::string text;  ///< one <svg> element, without an XML declaration
    int width = 0;
    int height = 0;
};

Bitmap renderSvg(const Svg& svg);
/// The cutout's corner is measured from the upper left corner of the drawing.
Cutout renderSvgElement(const Svg& svg, const std::string& id);

}  // namespace game::tools
