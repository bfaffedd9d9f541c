#pragma once

#include "ui/templates/UIOrientation.h"
#include "widgets/menu/SettingsButton.h"
#include "widgets/social/UIFBConnectButton.h"

namespace game::screens {

/// The buttons of the main menu: play, connect to a social network, and settings.
class MainMenu : public ui::UIOrientation {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;

protected:
    void onUIInitialized() override;
    void onLangChanged() override;

private:
    void onPlayClick(display::Event& /*event*/) { play(); }
    void play();
    void onFacebookConnectDialogClosed();

    widgets::SettingsButton* _settingsPanel = nullptr;
    ui::UIButton* _playButton = nullptr;
    display::TextField* _playLabel = nullptr;
    widgets::UIFBConnectButton* _connectButton = nullptr;
};

}  // namespace game::screens
