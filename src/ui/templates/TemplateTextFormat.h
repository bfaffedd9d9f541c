#pragma once

#include <optional>
#include <string>

#include "display/text/TextStyle.h"
#include "platform/base/Value.h"

namespace game::ui {

/// How a text layer of a template is set.
struct TemplateTextFormat {
    TemplateTextFormat() = default;
    /// Reads the keys of a text layer. The font face is replaced by the game's font that suits it best.
    explicit TemplateTextFormat(const Value& layer);

    std::string fontName;
    uint32_t fontColor = 0;
    int fontSize = 0;
    int letterSpacing = 0;  ///< kept for element classes; text fields don't apply it
    int lineSpacing = 0;
    std::string textAlign;
    std::string vertAlign;
    std::optional<display::TextStyle> style;
};

}  // namespace game::ui
