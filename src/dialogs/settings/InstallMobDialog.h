#pragma once

#include "ui/dialogs/DialogWindowScenery.h"

namespace game::dialogs {

/// Invites a player on a web page to install the game on a phone. The stores' pages are start parameters.
class InstallMobDialog : public ui::DialogWindowScenery {
public:
    void construct() override;

protected:
    void initialize() override;
};

}  // namespace game::dialogs
