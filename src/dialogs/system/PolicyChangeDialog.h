#pragma once

#include "dialogs/bases/NoticeDialog.h"

namespace game::dialogs {

/// Asks the player to accept a changed privacy policy and terms of use; nothing else closes it.
class PolicyChangeDialog : public NoticeDialog {
public:
    PolicyChangeDialog() : NoticeDialog("PopupPolicyChange", "consent") {}

private:
    void initialize() override;
    void wireLink(std::string_view path, std::string_view labelId, std::string address);
    void onAcceptClick();
};

}  // namespace game::dialogs
