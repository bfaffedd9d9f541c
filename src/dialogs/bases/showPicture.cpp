/*
 * Picks one of several alternatives in a popup by setting the visibility of each in the same pass,
 * so an earlier choice needs no reset.
 */
#include "dialogs/bases/showPicture.h"

#include "display/tree/DisplayObjectContainer.h"
#include "ui/elements/UIElement.h"

namespace game::dialogs {

void showPicture(const ui::UIElement& dialog, std::string_view name) {
    const auto* const pictures = dialog.getElement<display::DisplayObjectContainer>("PopupCanvas.Pictures");
    // Without the container the null check ends the loop at once, and nothing changes.
    for (int i = 0; pictures && i < pictures->numChildren(); ++i) {
        pictures->getChildAt(i)->setVisible(pictures->getChildAt(i)->name() == name);
    }
}

void showRibbon(const ui::UIElement& dialog, bool isFailure) {
    dialog.getElement("PopupCanvas.RibbonRed")->setVisible(isFailure);
    dialog.getElement("PopupCanvas.RibbonBlue")->setVisible(!isFailure);
}

}  // namespace game::dialogs
