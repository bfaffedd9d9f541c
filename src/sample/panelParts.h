// What the plain panels around a board are made of. Each part is centred on its position.
#pragma once

#include "display/drawing/Scale9Image.h"
#include "display/text/TextField.h"

namespace game::sample {

inline constexpr std::string_view PANEL_FONT = "VURodEdar-Azuv";
inline constexpr uint32_t BROWN = 0x6B3F17;
inline constexpr uint32_t PALE_BROWN = 0xA8692F;

/// A single line of text, shrunk if it would be too wide.
Ref<display::TextField> createText(std::string_view text, float size, uint32_t color, float width);

Ref<display::Scale9Image> createPlate();
/// A picture with round ends, to be given a width.
Ref<display::Scale9Image> createBar(std::string_view picture);
/// A ribbon with a title.
Ref<display::DisplayObject> createRibbon(std::string_view title, float width);

void setPlace(display::Scale9Image& plate, const Rectangle& place);
void setPlace(display::DisplayObject& object, Point place);

/// Makes the object swell for a moment.
void pulse(display::DisplayObject& object);

}  // namespace game::sample
