#pragma once

#include "widgets/menu/MailButton.h"
#include "widgets/menu/UILeaderboardButton.h"

namespace game::screens {

/// A mail button whose owner handles the tap, and of which only the badge wiggles.
class MapMenuMailButton : public widgets::MailButton {
public:
    void triggered() override { UIButton::triggered(); }

protected:
    DisplayObject& getAnimationTarget() override { return *_newMail; }
};

/// The shelf of buttons in the map's menu. One invites friends; each of the others opens a tab of the menu's dialog.
class MapMenuSettingsPanel : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    widgets::UILeaderboardButton* getButtonRating() const { return _buttonRating; }

protected:
    void onUIInitialized() override;

private:
    void openTabOnTap(ui::UIButton& button, const char* tab);
    void onInviteButtonClicked(display::Event& event);

    ui::UIButton* _buttonSettings = nullptr;
    MapMenuMailButton* _buttonMail = nullptr;
    widgets::UILeaderboardButton* _buttonRating = nullptr;
    ui::UIButton* _buttonInvite = nullptr;
    ui::UIButton* _buttonMap = nullptr;
};

}  // namespace game::screens
