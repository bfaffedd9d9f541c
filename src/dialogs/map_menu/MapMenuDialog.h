// The menu that slides down over the map.
//
//     MapMenuDialog         the tab buttons, and one BaseMenuTab at a time
//     MenuSettingTab        and MenuLanguageTab, which it leads to
//     MenuOverviewMapTab    the episodes, with rows of OverviewMapTabItem
//     MenuLeaderboardTab, MenuMailTab    in dialogs/leaderboard and dialogs/mail, beside their stand-alone dialogs
#pragma once

#include <array>
#include <string>
#include <utility>

#include "dialogs/map_menu/BaseMenuTab.h"
#include "screens/map/menu/MapMenuSettingsPanel.h"
#include "ui/dialogs/DialogWindowScenery.h"

namespace game::dialogs {

class MenuLeaderboardTab;

class MapMenuDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    bool onEscapeButtonClicked() override;

    /// Replaces the tab by that of this id (MapMenuDialogParams); an unknown id shows the settings. Selecting the tab
    /// that is shown closes the dialog. Unless `isOpened`, the tab's onOpen() waits for the opening animation.
    void selectTab(const std::string& tab, const player::MapMenuTabParams* params = nullptr, bool isOpened = true);
    /// Null while another tab is shown.
    MenuLeaderboardTab* getLeaderboardTab() const;

protected:
    void initialize() override;
    tween::Tween createOpenTween() override;
    tween::Tween createCloseTween() override;
    void completeTweenOpen() override;

private:
    std::array<std::pair<ui::UIActiveButton*, const char*>, 4> buttonTabs() const;
    float hiddenY() const;
    void onCloseClick();

    DisplayObjectContainer* _tabContainer = nullptr;
    ui::UIActiveButton* _buttonSettings = nullptr;
    screens::MapMenuMailButton* _buttonMail = nullptr;
    widgets::UILeaderboardButton* _buttonRating = nullptr;
    ui::UIButton* _buttonInvite = nullptr;
    ui::UIActiveButton* _buttonMap = nullptr;
    ui::UIButton* _buttonClose = nullptr;
    ui::UIElement* _closeClickArea = nullptr;

    std::string _currentTab;
    Ref<BaseMenuTab> _currentTabDisplay;
    tween::Tween _slideIn;
};

}  // namespace game::dialogs
