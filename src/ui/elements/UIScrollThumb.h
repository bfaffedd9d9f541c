#pragma once

#include "ui/elements/UIElement.h"

namespace game::ui {

/// The thumb of a scroll bar. The scroll controller finds it by its type, and moves it.
class UIScrollThumb : public UIElement {
public:
    UIScrollThumb() {
        setUseHandCursor(true);
        touchGroup = true;
    }
};

}  // namespace game::ui
