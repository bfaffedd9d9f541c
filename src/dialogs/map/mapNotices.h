// The map's dialogs that only tell the player something.
#pragma once

#include "dialogs/bases/NoticeDialog.h"

namespace game::dialogs {

/// A bonus location has just opened.
class BonusLocationOpenDialog : public NoticeDialog {
public:
    BonusLocationOpenDialog() : NoticeDialog("PopupBonusLocOpen", "bonusLocOpenDialog") {}

private:
    void initialize() override;
};

/// The player has reached the last location. Where the game has a community page, the button leads there.
class ComingSoonDialog : public NoticeDialog {
public:
    ComingSoonDialog() : NoticeDialog("PopupComingSoon", "comingSoonDialog", "ComingSoonDialog") {}

private:
    void initialize() override;
    void onCommunityClick();
    void onCloseClick();
};

/// A chest has brought a present.
class PresentDialog : public NoticeDialog {
public:
    PresentDialog() : NoticeDialog("PopupPresent", "bonusPresentDialog", "PresentDialog") {}

private:
    void initialize() override;
};

}  // namespace game::dialogs
