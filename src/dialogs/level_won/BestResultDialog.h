#pragma once

#include <string>

#include "player/dialogs/levelDialogs.h"
#include "ui/dialogs/DialogWindowScenery.h"
#include "ui/elements/UIButton.h"

namespace game::dialogs {

/// Shows the player beside the friend whose score was just beaten, and offers to post that. However it ends, it
/// finishes the level.
class BestResultDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    bool onEscapeButtonClicked() override;

private:
    void initialize() override;
    void showPlayer(const std::string& column, const shell::SocialUser& user, int score);
    void onShare(display::Event& event);
    void onCloseClick(display::Event& /*event*/) { onEscapeButtonClicked(); }
    /// What leaves the level. It works also when the dialog has gone.
    Delegate<void()> finishingState() const;

    int _level = 0;

    ui::UIButton* _buttonClose = nullptr;
    ui::UIButton* _buttonShare = nullptr;
    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfDescr = nullptr;
};

}  // namespace game::dialogs
