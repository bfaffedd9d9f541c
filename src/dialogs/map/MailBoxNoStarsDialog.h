#pragma once

#include "dialogs/bases/NoticeDialog.h"
#include "dialogs/map/StarsBlock.h"

namespace game::dialogs {

/// Says how many more stars a location's mailbox needs.
class MailBoxNoStarsDialog : public NoticeDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    MailBoxNoStarsDialog() : NoticeDialog("noMailStarsDialog", "noStarsDialog") {}

private:
    void initialize() override;
    void completeTweenOpen() override;

    StarsBlock* _stars = nullptr;
};

}  // namespace game::dialogs
