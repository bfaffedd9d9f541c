#pragma once

#include "dialogs/map_menu/MenuSettingTabBase.h"
#include "ui/scroll/UIGridScrollController.h"

namespace game::dialogs {

/// The list of languages. A choice leads back to the settings, whose texts change when the server has answered.
class MenuLanguageTab : public MenuSettingTabBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void initialize(const player::MapMenuTabParams* params) override;

protected:
    void onLangChanged() override;

private:
    void onLanguageSelect(const std::string& languageKey);

    ui::UIGridScrollController* _scrollController = nullptr;
};

}  // namespace game::dialogs
