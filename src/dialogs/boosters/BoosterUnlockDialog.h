#pragma once

#include "ui/dialogs/DialogWindowScenery.h"
#include "widgets/social/UIButtonSocialNetShare.h"
#include "widgets/social/WallPost.h"

namespace game::dialogs {

/// Announces a booster that the player has just unlocked and was given for free, and offers a wall post about it.
class BoosterUnlockDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    bool onEscapeButtonClicked() override;

protected:
    void initialize() override;

private:
    void closeClick(display::Event& /*event*/) { close(); }
    void onShareClick(display::Event& event);
    void onPostingEnded(bool published);

    ui::UIButton* _buttonClose = nullptr;
    ui::UIButton* _buttonGet = nullptr;
    widgets::UIButtonSocialNetShare* _buttonShare = nullptr;
    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfDescr = nullptr;
    display::TextField* _tfBonus = nullptr;
    DisplayObjectContainer* _containerBoosterImage = nullptr;

    widgets::WallPost _post;
};

}  // namespace game::dialogs
