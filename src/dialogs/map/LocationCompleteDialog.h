/*
 * Declares the dialog for a finished location, in which the buttons and Escape all end in
 * onCloseClick, with a post in between for the share button.
 */
#pragma once

#include "dialogs/bases/NoticeDialog.h"
#include "player/dialogs/mapDialogs.h"
#include "widgets/social/UIButtonSocialNetShare.h"
#include "widgets/social/WallPost.h"

namespace game::dialogs {

/// Congratulates the player on a finished location, shows its picture, and offers to post it.
class LocationCompleteDialog : public NoticeDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    LocationCompleteDialog()
        : NoticeDialog("PopupLocationComplete", "locationCompleteDialog", "LocationCompleteDialog") {}

    bool onEscapeButtonClicked() override;

private:
    void initialize() override;
    // The params must hold a location, because it is dereferenced here and initialize already
    // needs it.
    const match3::LocationData& location() const { return *params(player::LOCATION_COMPLETE_DIALOG).location; }
    void onShareClick();
    void onPostingEnded(bool published);
    void onCloseClick();

    widgets::UIButtonSocialNetShare* _buttonShare = nullptr;
    // Its running state is what stops a second tap on the share button.
    widgets::WallPost _post;
};

}  // namespace game::dialogs
