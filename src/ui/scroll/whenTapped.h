#pragma once

#include <utility>

#include "ui/elements/whenClicked.h"
#include "ui/scroll/UIScrollController.h"

namespace game::ui {

/// Whether the current or last touch has scrolled a list in which the object lies.
inline bool wasScrolled(const display::DisplayObject& object) {
    for (const display::DisplayObject* above = object.parent(); above; above = above->parent()) {
        const auto* const list = dynamic_cast<const UIScrollController*>(above);
        if (list && list->isActivated() && list->moved()) {
            return true;
        }
    }
    return false;
}

/// As whenClicked(), for a button in a list: the end of a drag that has scrolled the list is no click.
template <std::invocable Action>
void whenTapped(Object* owner, UIElement* button, Action action) {
    whenClicked(owner, button, [button, action = std::move(action)] {
        if (!wasScrolled(*button)) {
            action();
        }
    });
}

}  // namespace game::ui
