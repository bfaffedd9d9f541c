#pragma once

#include "widgets/menu/UILeaderboardButton.h"

namespace game::widgets {

/// A leaderboard button with a caption, which asks for the leaderboard's own dialog. No screen has one at present.
class UILeaderboardLabelButton : public UILeaderboardButton {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void triggered() override;

protected:
    void onUIInitialized() override;
    void onLangChanged() override;

private:
    display::TextField* _tfTitle = nullptr;
};

}  // namespace game::widgets
