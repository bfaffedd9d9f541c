/*
 * Makes a text field that ignores touches and hangs it in a bone's slot of a skeletal clip, with
 * its box measured in the slot's coordinates.
 */
#include "screens/map/location/commonClips.h"

#include "ui/templates/BitmapFontsManager.h"

namespace game::screens {

Ref<display::TextField> addTextToSlot(const animation::SkeletalAnimationClip& clip, std::string_view bone,
                                      const Rectangle& box, float fontSize, uint32_t color) {
    const std::string& font = ui::BitmapFontsManager::getInstance().locationLevelFont();
    const auto field = make<display::TextField>(box.width, box.height, "", font, fontSize, color);
    field->setX(box.x);
    field->setY(box.y);
    field->touchable = false;
    field->setAutoScale(true);
    // The field is returned even without a slot, so callers can set its text unchecked.
    if (const Ref<display::DisplayObjectContainer> slot = clip.getBoneSlot(bone)) {
        slot->addChild(field);
    }
    return field;
}

}  // namespace game::screens
