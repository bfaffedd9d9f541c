/*
 * Reads a bitmap font's XML into its measures and a list of letters. Lengths are divided by the
 * optional scale here, so users of the result needn't know of it. Broken XML, a missing element or
 * an unfit number ends in std::invalid_argument, and no half-read description is returned.
 */
#include "display/text/FontDescription.h"

#include <fmt/format.h>

#include <cmath>
#include <stdexcept>

#include "display/textures/xmlNumbers.h"

namespace game::display {

namespace {

// Searches the whole tree depth first and takes the first match, so it doesn't matter how deep the
// element is nested.
pugi::xml_node elementNamed(const pugi::xml_document& document, std::string_view name) {
    const pugi::xml_node element = document.find_node([name](pugi::xml_node node) { return name == node.name(); });
    if (!element) {
        throw std::invalid_argument(fmt::format("Font: there is no <{}>", name));
    }
    return element;
}

/// Reads a number by which others are divided, so it must not be 0.
float positiveNumber(pugi::xml_node element, const char* name) {
    constexpr float SMALLEST = 0.001F;
    const float number = requiredNumber(element, name);
    // This refuses negative numbers as well, and tiny ones such as 0.0005, which would make
    // quotients huge.
    if (number < SMALLEST) {
        throw std::invalid_argument(fmt::format("<{}>: {} must be above 0", element.name(), name));
    }
    return number;
}

/// An attribute that is left out has the value that the letter before had.
void readWhole(pugi::xml_node element, const char* name, float& value) {
    // The old value serves as the default: after a letter with width 12, one without a width gets
    // 12 too.
    value = numberAttribute(element, name, value);
    if (value != std::trunc(value)) {
        throw std::invalid_argument(fmt::format("<{}>: {} must be a whole number", element.name(), name));
    }
}

std::vector<FontDescription::Char> readChars(pugi::xml_node list, float scale) {
    std::vector<FontDescription::Char> chars;
    // The values live outside the loop so that they carry over from letter to letter; the first
    // letter starts from zeros. A float holds whole numbers exactly up to 16777216, far above the
    // last Unicode code point, 1114111, so no id gets rounded.
    float id = 0;
    Rectangle region;
    float xOffset = 0;
    float yOffset = 0;
    float xAdvance = 0;
    for (const pugi::xml_node element : list.children("char")) {
        readWhole(element, "id", id);
        readWhole(element, "x", region.x);
        readWhole(element, "y", region.y);
        readWhole(element, "width", region.width);
        readWhole(element, "height", region.height);
        readWhole(element, "xoffset", xOffset);
        readWhole(element, "yoffset", yOffset);
        readWhole(element, "xadvance", xAdvance);
        // Scaling comes after the check for whole numbers, so an x of 5 at scale 2 may well become
        // 2.5. The carried values stay unscaled, or they would be divided again for the next
        // letter.
        chars.push_back({static_cast<int>(id),
                         {region.x / scale, region.y / scale, region.width / scale, region.height / scale},
                         xOffset / scale,
                         yOffset / scale,
                         xAdvance / scale});
    }
    return chars;
}

}  // namespace

FontDescription FontDescription::parse(std::string_view xml) {
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(xml.data(), xml.size());
    if (!result) {
        throw std::invalid_argument(fmt::format("Font: {} at byte {}", result.description(), result.offset));
    }
    const pugi::xml_node info = elementNamed(document, "info");
    const pugi::xml_node common = elementNamed(document, "common");
    // At scale 2, a size of 64 is stored as 32. Without the attribute, lengths stay as they are.
    const float scale = info.attribute("scale") ? positiveNumber(info, "scale") : 1;
    FontDescription font;
    font.face = info.attribute("face").value();
    font.size = positiveNumber(info, "size") / scale;
    font.lineHeight = positiveNumber(common, "lineHeight") / scale;
    font.baseline = requiredNumber(common, "base") / scale;
    if (info.attribute("outline")) {
        font.outline = requiredNumber(info, "outline") / scale;
    }
    font.chars = readChars(elementNamed(document, "chars"), scale);
    return font;
}

}  // namespace game::display
