#pragma once

#include "display/text/TextStyle.h"

namespace game::services {

/// The two styles of the game's texts, at full strength.
struct TextStyleHelper {
    TextStyleHelper() = delete;

    static display::TextStyle createGlow(float size, uint32_t color) {
        return {
            .strength = STRENGTH, .blur = size, .type = std::string(display::TextStyle::STYLE_GLOW), .color = color};
    }
    static display::TextStyle createShadow(float offsetX, float offsetY, uint32_t color) {
        return {.x = offsetX,
                .y = offsetY,
                .strength = STRENGTH,
                .type = std::string(display::TextStyle::STYLE_SHADOW),
                .color = color};
    }

private:
    static constexpr float STRENGTH = 2000;
};

}  // namespace game::services
