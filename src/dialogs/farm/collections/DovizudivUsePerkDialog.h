#pragma once

#include "dialogs/bases/NoticeDialog.h"
#include "ui/scroll/UIGridScrollController.h"
#include "widgets/boosters/DovizudivBoosterSpecial.h"

namespace game::dialogs {

/// The list of the farm's perks over a level. It closes shortly after the player has used one.
class DovizudivUsePerkDialog : public NoticeDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DovizudivUsePerkDialog()
        : NoticeDialog(ui::TemplateVariants::both("PopupSelectPerk"), "usePerkDialog", "UsePerkDialog") {}
    void dispose() override;

private:
    void initialize() override;
    void listPerks() const;
    void effectUsedHandler(events::Event& event);

    ui::UIGridScrollController* _scrollController = nullptr;
    widgets::DovizudivBoosterSpecial* _specialButton = nullptr;
    Hold _listening;
    tween::Tween _delayedClose;
};

}  // namespace game::dialogs
