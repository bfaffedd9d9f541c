/*
 * Turns one text layer of a template into the font, colours, spacing, alignment and optional
 * effect of a text. The constructor reads the layer's keys through small helpers that give a plain
 * number for malformed text. Of the layer's filters the first alone is read, and it becomes a
 * style if it is a shadow or a glow.
 */
#include "ui/templates/TemplateTextFormat.h"

#include <charconv>
#include <cmath>

#include "platform/base/Numbers.h"
#include "ui/templates/BitmapFontsManager.h"

namespace game::ui {

namespace {

/// Decimal, or hexadecimal after "0x"; 0 for anything else.
uint32_t readColor(const Value& value) {
    const std::string text = value.toText();
    const bool isHex = text.starts_with("0x");
    uint32_t color = 0;
    // The prefix is skipped because from_chars() doesn't accept "0x" itself. Where it finds no
    // digits or the number overflows, it leaves color at 0.
    std::from_chars(text.data() + (isHex ? 2 : 0), text.data() + text.size(), color, isHex ? 16 : 10);
    return color;
}

/// The layout tool writes the numbers of effects as texts. A malformed one counts as 0: NaN would reach the vertices.
float readEffectNumber(const Value& value) {
    const auto number = static_cast<float>(parseNumber(value.toText()).value_or(0));
    return std::isfinite(number) ? number : 0;
}

std::optional<display::TextStyle> styleFromJsonObject(const Value& effect) {
    using display::TextStyle;
    const std::string& type = effect["type"].asString();
    if (type != TextStyle::STYLE_SHADOW && type != TextStyle::STYLE_GLOW) {
        return std::nullopt;
    }
    TextStyle style{.strength = readEffectNumber(effect["strength"]),
                    .blur = readEffectNumber(effect["blurX"]),
                    .type = type,
                    .color = readColor(effect["color"])};
    if (type == TextStyle::STYLE_SHADOW) {
        const float radians = readEffectNumber(effect["angle"]);
        const float distance = readEffectNumber(effect["distance"]);
        // The shadow's offset comes from polar form: distance 4 at angle 0 gives x = 4 and y = 0.
        style.x = distance * std::cos(radians);
        style.y = distance * std::sin(radians);
    }
    return style;
}

}  // namespace

TemplateTextFormat::TemplateTextFormat(const Value& layer)
    : fontName(layer["fontFace"].asString()),
      fontColor(readColor(layer["fontColor"])),
      fontSize(layer["fontSize"].asInt()),
      letterSpacing(layer["letterSpacing"].asInt()),
      lineSpacing(layer["lineSpacing"].asInt()),
      textAlign(layer["align"].asString("center")),
      vertAlign(layer["vertAlign"].asString("center")),
      style(styleFromJsonObject(layer["filters"][0])) {
    // Comes last, because it is handed the whole object and needs the fields above to be set.
    BitmapFontsManager::getInstance().convertToGameFont(*this);
}

}  // namespace game::ui
