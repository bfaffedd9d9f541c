#pragma once

#include "ui/elements/UIButton.h"
#include "ui/scroll/ScrollableItem.h"

namespace game::dialogs {

/// The row under the last episode, for a player who has finished it. A tap opens the dialog that says the same.
class OverviewMapTabComingSoon : public ui::UIScrollableItem {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;

private:
    display::TextField* _tfTitle = nullptr;
    ui::UIButton* _touchButton = nullptr;
};

}  // namespace game::dialogs
