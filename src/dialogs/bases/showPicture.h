#pragma once

#include <string_view>

namespace game::ui {
class UIElement;
}

namespace game::dialogs {

/// Of the pictures in the container "PopupCanvas.Pictures", shows only the one with this name.
void showPicture(const ui::UIElement& dialog, std::string_view name);
/// The red ribbon of "PopupCanvas", for what is missing or has failed, or else the blue one.
void showRibbon(const ui::UIElement& dialog, bool isFailure);

}  // namespace game::dialogs
