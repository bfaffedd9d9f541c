#pragma once

#include "dialogs/mail/MailPanel.h"
#include "ui/dialogs/DialogWindowScenery.h"

namespace game::dialogs {

/// The mailbox as a dialog of its own.
class MailDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    bool onEscapeButtonClicked() override;

protected:
    void initialize() override;
    void onDesrtoying() override;

private:
    MailPanel* _panel = nullptr;
};

}  // namespace game::dialogs
