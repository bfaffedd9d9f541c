#pragma once

#include <utility>

#include "ui/elements/UIElement.h"

namespace game::ui {

/// Runs the action at each click of the button, for as long as the owner lives. For actions that are too short for a
/// method of their own. Does nothing for null, as an optional binding may be.
template <std::invocable Action>
void whenClicked(Object* owner, UIElement* button, Action action) {
    if (button) {
        const auto listener = [action = std::move(action)](display::Event&) { action(); };
        button->addEventListener(display::Event::TRIGGERED, display::Listener::closure(owner, listener));
    }
}

}  // namespace game::ui
