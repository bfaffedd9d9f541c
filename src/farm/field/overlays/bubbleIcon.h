#pragma once

#include "ui/elements/UIElement.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::farm {

/// The icon in the bubble's slot with this path. It is added at the first call.
inline widgets::MetagameIconConinater& bubbleIcon(const ui::UIElement& bubble, std::string_view path, float size) {
    display::DisplayObjectContainer& slot = *bubble.getContainer(path);
    if (slot.numChildren() == 0) {
        const auto icon = make<widgets::MetagameIconConinater>();
        icon->targetSize(size, size);
        slot.addChild(icon);
    }
    return static_cast<widgets::MetagameIconConinater&>(*slot.getChildAt(slot.numChildren() - 1));
}

}  // namespace game::farm
