/*
 * Replaces the icon container's content with a new farm icon sized to 78 by 78, so a repeated call
 * doesn't stack pictures.
 */
#include "widgets/rewards/DovizudivItemCountWithBack.h"

#include "widgets/farm/MetagameIconConinater.h"

namespace game::widgets {

void DovizudivItemCountWithBack::initIcon(const std::string& iconName) {
    constexpr float SIZE = 78;
    const auto icon = make<MetagameIconConinater>();
    icon->targetSize(SIZE, SIZE);
    icon->updateByName(iconName);
    _iconContainer->removeChildren(0, -1, true);
    _iconContainer->addChild(icon);
}

}  // namespace game::widgets
