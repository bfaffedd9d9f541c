#include "board_view/graphics/createCounterText.h"

#include "board_view/graphics/StoneAssets.h"
#include "services/scenery/TextStyleHelper.h"

namespace game::board_view {

Ref<display::TextField> createCounterText(float size, uint32_t color, uint32_t outline) {
    const auto text = make<display::TextField>(80.0F, 40.0F, "", StoneAssets::getInstance()->fontName, size, color);
    text->alignPivot();
    text->setScale(2);  // armatures are drawn at twice the size, and shown at half
    text->setStyle(services::TextStyleHelper::createGlow(4, outline));
    return text;
}

}  // namespace game::board_view
