#pragma once

#include "dialogs/map_menu/MenuSettingTabBase.h"
#include "widgets/social/UIFBConnectButton.h"

namespace game::dialogs {

/// The settings in the map's menu. On a phone it also has the notifications and the login.
class MenuSettingTab : public MenuSettingTabBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void initialize(const player::MapMenuTabParams* params) override;

protected:
    void onLangChanged() override;

private:
    ui::UIButton* _buttonLanguage = nullptr;
    DisplayObjectContainer* _containerLangIcon = nullptr;
    // Only on a phone.
    ui::UICheckBox* _checkNotifications = nullptr;
    widgets::UIFBConnectButton* _buttonFBConnect = nullptr;
};

}  // namespace game::dialogs
