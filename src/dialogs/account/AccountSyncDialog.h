#pragma once

#include "dialogs/bases/NoticeDialog.h"

namespace game::dialogs {

/// Asks whether to change to the game account that the social account belongs to, and shows that account's card.
class AccountSyncDialog : public NoticeDialog {
public:
    AccountSyncDialog() : NoticeDialog("PopupAccountSync", "accountSync") {}

    bool isInTopLayer() const override { return true; }
    bool canAutoClose() const override { return false; }
    bool onEscapeButtonClicked() override;

private:
    void initialize() override;
    void showPlayer(const ui::UIElement& card) const;
    void showFarm(const ui::UIElement& card) const;
    void onOkClick();
    void onCancelClick();
    void answer(const Delegate<void()>& action);

    bool _isAnswered = false;
};

}  // namespace game::dialogs
