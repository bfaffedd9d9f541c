#pragma once

#include <map>
#include <string>

#include "ui/dialogs/DialogWindowScenery.h"
#include "ui/elements/UICheckBox.h"
#include "ui/scroll/UIGridScrollController.h"
#include "widgets/choices/LanguageTile.h"
#include "widgets/social/UIFBConnectButton.h"

namespace game::dialogs {

/// Music, sounds, notifications, language, support and the login. Its exit button leaves a level, or else quits.
class SettingsDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void dispose() override;
    bool onEscapeButtonClicked() override;

protected:
    void initialize() override;
    void onLangChanged() override;
    void onPostResize(int /*width*/, int /*height*/) override { updateFullScreenButtons(); }

private:
    void initLanguagesTiles();
    void updateLanguagesTiles(const std::string& languageKey);
    void onLanguageSelect(const std::string& languageKey);
    void updateFullScreenButtons();
    void onLoginChanged(events::Event& event);
    void updateFacebookTexts();
    void onExitClick();
    void onSupportClick();
    void onLogSent();

    ui::UIButton* _buttonClose = nullptr;
    ui::UIButton* _buttonExit = nullptr;
    ui::UIButton* _buttonSupport = nullptr;
    ui::UIButton* _buttonLanguage = nullptr;
    ui::UIButton* _tfPrivacyButton = nullptr;
    ui::UICheckBox* _checkboxMusic = nullptr;
    ui::UICheckBox* _checkboxSounds = nullptr;
    display::TextField* _tfFacebookID = nullptr;
    DisplayObjectContainer* _containerLangIcon = nullptr;
    DisplayObjectContainer* _languageChoosePopup = nullptr;
    ui::UIButton* _langButtonClose = nullptr;
    ui::UIGridScrollController* _scrollController = nullptr;
    // Only on a phone.
    widgets::UIFBConnectButton* _buttonFBConnect = nullptr;
    ui::UICheckBox* _checkNotifications = nullptr;
    // Only on a web page.
    ui::UIButton* _buttonFullscreenOn = nullptr;
    ui::UIButton* _buttonFullscreenOff = nullptr;

    std::map<std::string, Ref<widgets::LanguageTile>> _languageTileList;
    double _analitycsTime = 0;  // server time of the opening, in milliseconds; 0 once the closing is reported
    Hold _hearingLogin;
    Hold _sendingLogs;
};

}  // namespace game::dialogs
