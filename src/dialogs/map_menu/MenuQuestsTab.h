#pragma once

#include "dialogs/map_menu/BaseMenuTab.h"

namespace game::dialogs {

/// A tab that no button leads to. It has the look of the settings, and no behaviour.
class MenuQuestsTab : public BaseMenuTab {
public:
    void construct() override {
        BaseMenuTab::construct();
        setTemplates({.socialLandscape = "SettingsBlock_social",
                      .mobileLandscape = "SettingsBlock_mob_landscape",
                      .mobilePortrait = "SettingsBlock_mob_portrait"});
    }
};

}  // namespace game::dialogs
