#pragma once

#include "dialogs/bases/NoticeDialog.h"

namespace game::dialogs {

/// Asks whether to change to the game account that the social account belongs to, and shows that account's card above
/// that of the game on this device. The easy choice is never the poorer game.
class AccountSyncDialog : public NoticeDialog {
public:
    AccountSyncDialog() : NoticeDialog(std::string(), "accountSync") {}

    bool isInTopLayer() const override { return true; }
    bool canAutoClose() const override { return false; }
    bool onEscapeButtonClicked() override;

private:
    void initialize() override;
    /// `card` is the path of the card that is shown, with a dot at its end.
    void showPlayer(const std::string& card) const;
    void showFarm(const std::string& path, const Value& record) const;
    const Value& foundFarm() const;
    bool isPoorerThanOwnGame() const;
    void onOkClick();
    void onCancelClick();
    void answer(const Delegate<void()>& action);

    bool _isAnswered = false;
};

}  // namespace game::dialogs
