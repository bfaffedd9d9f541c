/*
 * Fits the PopupGameUpdate template to a notice with its own icon, title and text, and one button
 * to go on.
 */
#pragma once

#include "dialogs/bases/NoticeDialog.h"
#include "dialogs/bases/showPicture.h"

namespace game::dialogs {

/// Says that no video can be shown now.
class PopupAdNotAvaliable : public NoticeDialog {
public:
    PopupAdNotAvaliable() : NoticeDialog("PopupGameUpdate", "noAdDialog") {}

private:
    void initialize() override {
        showPicture(*this, "IconNoVideo");
        showRibbon(*this, true);
        translate("MainBgPopup.tfTitle", "title");
        translate("tfText.tfText", "text");
        wireButton("ButtonUpdate", "continue");
        // ButtonUpdate is the one button wired here, so the template's close button is hidden.
        part("ButtonClose").setVisible(false);
    }
};

}  // namespace game::dialogs
