#pragma once

#include <string>

#include "dialogs/map_menu/BaseMenuTab.h"
#include "dialogs/map_menu/TabVisit.h"
#include "ui/elements/UICheckBox.h"

namespace game::dialogs {

/// The controls that the settings tab and the language tab share: music, sounds, support, the full screen, the privacy
/// policy and the player's id.
class MenuSettingTabBase : public BaseMenuTab {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void initialize(const player::MapMenuTabParams* params) override;

protected:
    static std::string settingsText(std::string_view id);

    void onLangChanged() override;
    void onPostResize(int /*width*/, int /*height*/) override;
    void onDesrtoying() override { _visit.close(); }
    void updateFacebookTexts();

private:
    void updatePrivacyButton();
    void onSupportClick();
    void onFullscreenClick();

    ui::UIButton* _buttonSupport = nullptr;
    ui::UICheckBox* _checkboxMusic = nullptr;
    ui::UICheckBox* _checkboxSounds = nullptr;
    // A template may lack these.
    ui::UIButton* _buttonExit = nullptr;
    ui::UIButton* _buttonFullscreenOn = nullptr;
    ui::UIButton* _buttonFullscreenOff = nullptr;
    ui::UIButton* _tfPrivacyButton = nullptr;
    display::TextField* _tfFacebookID = nullptr;

    TabVisit _visit{"Settings"};
};

}  // namespace game::dialogs
