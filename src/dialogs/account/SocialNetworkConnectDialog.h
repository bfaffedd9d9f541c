#pragma once

#include "dialogs/system/ConnectDialog.h"

namespace game::dialogs {

/// Shows how the login to a social network, and the synchronisation after it, are getting on.
class SocialNetworkConnectDialog : public ConnectDialog {
public:
    bool canAutoClose() const override { return true; }
    void close() override;

private:
    void initialize() override;
    void updateStatus() override;
    void onLoginChanged(events::Event& /*event*/) { updateStatus(); }
    void onOkClick(display::Event& event) override;
    void onCloseClick(display::Event& event) override;

    Hold _hearingTheLogin;
};

}  // namespace game::dialogs
