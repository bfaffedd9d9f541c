#pragma once

#include "platform/base/Hold.h"
#include "ui/elements/UIButton.h"

namespace game::widgets {

/// Logs the player in to a social network, or out of it. It shows the network's icon, the fitting caption and, for a
/// player who has never connected, the coins that the first login earns. A template may leave out any of these parts.
class UIFBConnectButton : public ui::UIButton {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    UIFBConnectButton& setConnectDialogCloseCallback(Delegate<void()> callback);
    /// See SocialNetworkConnectManager::logInOutAndShowDialog().
    UIFBConnectButton& setLogInOutParameters(bool doLogin, bool doLogout);

protected:
    void onUIInitialized() override;
    void onLangChanged() override { updateButtonUI(); }
    void onDesrtoying() override { _listening.clear(); }

    virtual void onButtonClicked(display::Event& event);
    virtual void logInOutAndShowDialog();
    virtual void updateButtonUI();

private:
    void updateButtonIcon();
    void onSocialApiChanged(events::Event& /*event*/) { updateButtonUI(); }
    void onFacebookConnectDialogClosed() { _socNetConnectDialogClosedCallback(); }

    display::TextField* _txtButtonFacebookLabel = nullptr;
    DisplayObject* _iconNetworkUniversal = nullptr;
    DisplayObject* _iconNetworkFacobook = nullptr;
    DisplayObject* _iconNetworkOdnokashniki = nullptr;
    DisplayObject* _iconNetworkVtentakli = nullptr;
    DisplayObject* _fbBonusCoins = nullptr;
    display::TextField* _fbBonusCoinsTextCount = nullptr;

    bool _doLoginParam = false;
    bool _doLogoutParam = false;
    Delegate<void()> _socNetConnectDialogClosedCallback;
    std::vector<Hold> _listening;
};

}  // namespace game::widgets
