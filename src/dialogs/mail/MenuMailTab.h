#pragma once

#include "dialogs/mail/MailPanel.h"

namespace game::dialogs {

/// The mailbox in the map's menu. Its list returns to the top after each change.
class MenuMailTab : public MailPanel {
public:
    void construct() override;

protected:
    Ref<MailDialogTile> createTile(const Ref<player::MailData>& mail, MailDialogTile::RewardsShow show) const override;
    float positionAfterUpdate() const override { return 0; }
};

}  // namespace game::dialogs
