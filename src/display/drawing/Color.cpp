#include "display/drawing/Color.h"

#include "platform/base/Numbers.h"

namespace game::display {

engine::Vec4 Color::toTarnColor(uint32_t color, float alpha) {
    return {static_cast<float>(getRed(color)) / 255, static_cast<float>(getGreen(color)) / 255,
            static_cast<float>(getBlue(color)) / 255, alpha};
}

engine::VertexColor Color::toTarnColor32(uint32_t color, float alpha) {
    return engine::VertexColor::fromBytes(getRed(color), getGreen(color), getBlue(color), toByte(alpha * 255));
}

uint32_t Color::fromTarnColor(const engine::Vec4& color) {
    return toUInt32(color.x * 255) << 16 | toUInt32(color.y * 255) << 8 | toUInt32(color.z * 255);
}

}  // namespace game::display
