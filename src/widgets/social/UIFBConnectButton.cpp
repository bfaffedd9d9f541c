/*
 * Runs a button that logs in, logs out or offers a choice of networks. onUIInitialized() draws the
 * caption and icons, subscribes to login and network changes and fills in the bonus; later events
 * and a change of language go through updateButtonUI(). A click opens the network choice or uses
 * the stored login parameters, and both ways hand over the same closing handler. The setters
 * return the button for chaining and redraw nothing, as their values are read only at a click or
 * when the dialog closes.
 */
#include "widgets/social/UIFBConnectButton.h"

#include "player/config/GameConfig.h"
#include "player/social/SocialApi.h"
#include "player/social/SocialNetworkConnectManager.h"
#include "services/text/T.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"

namespace game::widgets {

using player::NetworkCodes;
using player::SocialApi;
using player::SocialEvent;
using shell::ApplicationConfig;

const ClassInfo& UIFBConnectButton::info() {
    // Parts that a template leaves out stay null, so the code below must not use these pointers
    // without a check.
    constexpr auto OPTIONAL = ClassInfo::Need::Optional;
    static const ClassInfo info =
        ClassInfo::of<UIFBConnectButton, UIButton>("widgets.UIFBConnectButton")
            .bind(&UIFBConnectButton::_txtButtonFacebookLabel, "tfLabel", OPTIONAL)
            .bind(&UIFBConnectButton::_iconNetworkUniversal, "UniversalIcon", OPTIONAL)
            .bind(&UIFBConnectButton::_iconNetworkFacobook, "FbIcon", OPTIONAL)
            .bind(&UIFBConnectButton::_iconNetworkOdnokashniki, "OkIcon", OPTIONAL)
            .bind(&UIFBConnectButton::_iconNetworkVtentakli, "VkIcon", OPTIONAL)
            .bind(&UIFBConnectButton::_fbBonusCoins, "FbBonusCoins", OPTIONAL)
            .bind(&UIFBConnectButton::_fbBonusCoinsTextCount, "FbBonusCoins.tfCount", OPTIONAL);
    return info;
}

UIFBConnectButton& UIFBConnectButton::setConnectDialogCloseCallback(Delegate<void()> callback) {
    _socNetConnectDialogClosedCallback = std::move(callback);
    return *this;
}

UIFBConnectButton& UIFBConnectButton::setLogInOutParameters(bool doLogin, bool doLogout) {
    _doLoginParam = doLogin;
    _doLogoutParam = doLogout;
    return *this;
}

void UIFBConnectButton::onUIInitialized() {
    updateButtonUI();
    // A switch of network counts as well as a login, because the icon depends on the network's
    // code.
    for (const auto& type : {SocialEvent::LOGIN_CHANGED, SocialEvent::NETWORK_SWITCHED}) {
        _listening.push_back(SocialApi::getInstance().listen(type, {this, &UIFBConnectButton::onSocialApiChanged}));
    }
    const player::RewardAction* const bonus =
        player::GameConfig::instance().rewardsForFacebookLogin().getActionNyName("buy");
    // Without a "buy" action the text is 0. The amount is written only here; later updates just
    // show or hide its container.
    setTfObjectText(_fbBonusCoinsTextCount,
                    std::to_string(bonus ? bonus->getFirstReward(player::RewardAction::Filter::Gains).q : 0));
    addEventListener(display::Event::TRIGGERED, {this, &UIFBConnectButton::onButtonClicked});
}

void UIFBConnectButton::updateButtonUI() {
    // The caption goes by the repository's user, while the coins and the icon go by the login
    // state of SocialApi.
    const bool isActualUser = shell::Repository::getInstance()->socialUser.isActualUser();
    setTfObjectText(_txtButtonFacebookLabel,
                    services::T::domainText("common", isActualUser ? "buttonFacebookLogout" : "buttonFacebookLogin"));
    // Both conditions are needed: a known social id hides the coins even while the player is
    // logged out.
    setVisibleIfPresent(_fbBonusCoins,
                        !SocialApi::getInstance().isLoginedIn() && ApplicationConfig::getInstance().socialId().empty());
    updateButtonIcon();
}

void UIFBConnectButton::updateButtonIcon() {
    const bool isLoggedIn = SocialApi::getInstance().isLoginedIn();
    const bool hasChoice = !isLoggedIn && SocialApi::getInstance().knowsSeveralNetworks();
    // Logged in, the real network counts. Logged out, Facebook stands in if it is the only way to
    // go, and with several networks none is singled out.
    const std::string network = isLoggedIn ? SocialApi::getInstance().networkCode() : hasChoice ? "" : NetworkCodes::FB;
    setVisibleIfPresent(_iconNetworkFacobook, network == NetworkCodes::FB);
    setVisibleIfPresent(_iconNetworkOdnokashniki, network == NetworkCodes::OK);
    setVisibleIfPresent(_iconNetworkVtentakli, network == NetworkCodes::VK);
    const bool lacksOtherIcons = !_iconNetworkOdnokashniki && !_iconNetworkVtentakli;
    // The universal icon marks an open choice, and also replaces a missing icon. For example, a
    // player logged in to VK, with a template that has only "FbIcon" and "UniversalIcon", sees the
    // universal one.
    setVisibleIfPresent(_iconNetworkUniversal, hasChoice || (network != NetworkCodes::FB && lacksOtherIcons));
}

void UIFBConnectButton::onButtonClicked(display::Event& /*event*/) {
    const SocialApi& social = SocialApi::getInstance();
    // The choice of networks opens only if several are known, Facebook isn't the only one allowed
    // and nobody is logged in. A logged-in player skips it, since the click then concerns the
    // current network.
    if (!social.knowsSeveralNetworks() || ApplicationConfig::getInstance().isSocialNetworkFacebookAllowedOnly() ||
        social.isLoginedIn()) {
        logInOutAndShowDialog();
    } else {
        player::SocialNetworkConnectManager::getInstance().showSwitchNetworkDialog(
            {this, &UIFBConnectButton::onFacebookConnectDialogClosed});
    }
}

// A virtual step of its own, so that a subclass can change the login without repeating the
// decision in onButtonClicked().
void UIFBConnectButton::logInOutAndShowDialog() {
    player::SocialNetworkConnectManager::getInstance().logInOutAndShowDialog(
        _doLoginParam, _doLogoutParam, {this, &UIFBConnectButton::onFacebookConnectDialogClosed});
}

}  // namespace game::widgets
