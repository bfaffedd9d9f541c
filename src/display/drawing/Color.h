#pragma once

#include <cstdint>

#include "platform/engine/Mesh.h"
#include "platform/engine/Transform.h"

namespace game::display {

/// Colours of the display list are 0xRRGGBB, with a separate alpha.
struct Color {
    Color() = delete;

    static constexpr uint32_t WHITE = 0xFFFFFF;
    static constexpr uint32_t SILVER = 0xC0C0C0;
    static constexpr uint32_t GRAY = 0x808080;
    static constexpr uint32_t BLACK = 0x000000;
    static constexpr uint32_t RED = 0xFF0000;
    static constexpr uint32_t MAROON = 0x800000;
    static constexpr uint32_t YELLOW = 0xFFFF00;
    static constexpr uint32_t OLIVE = 0x808000;
    static constexpr uint32_t LIME = 0x00FF00;
    static constexpr uint32_t GREEN = 0x008000;
    static constexpr uint32_t AQUA = 0x00FFFF;
    static constexpr uint32_t TEAL = 0x008080;
    static constexpr uint32_t BLUE = 0x0000FF;
    static constexpr uint32_t NAVY = 0x000080;
    static constexpr uint32_t FUCHSIA = 0xFF00FF;
    static constexpr uint32_t PURPLE = 0x800080;

    static constexpr uint8_t getAlpha(uint32_t color) { return static_cast<uint8_t>(color >> 24); }
    static constexpr uint8_t getRed(uint32_t color) { return static_cast<uint8_t>(color >> 16); }
    static constexpr uint8_t getGreen(uint32_t color) { return static_cast<uint8_t>(color >> 8); }
    static constexpr uint8_t getBlue(uint32_t color) { return static_cast<uint8_t>(color); }

    static engine::Vec4 toTarnColor(uint32_t color, float alpha);
    /// An alpha above 1 wraps around: 1.5 is 126.
    static engine::VertexColor toTarnColor32(uint32_t color, float alpha);
    static uint32_t fromTarnColor(const engine::Vec4& color);
};

}  // namespace game::display
