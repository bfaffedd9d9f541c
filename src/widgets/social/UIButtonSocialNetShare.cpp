/*
 * Decides which of up to three buttons is shown in one place: this one, a connect button or a
 * fallback. The setters, the initialisation and the login event all end in updateButtonIcon(),
 * which works the choice out anew from the flags, the connection and the login. The other two
 * buttons are held weakly, so each run locks them first and copes with their absence.
 */
#include "widgets/social/UIButtonSocialNetShare.h"

#include "net/ApiConnector.h"
#include "player/social/SocialApi.h"
#include "services/text/T.h"

namespace game::widgets {

using player::NetworkCodes;
using player::SocialApi;

const ClassInfo& UIButtonSocialNetShare::info() {
    constexpr auto OPTIONAL = ClassInfo::Need::Optional;
    static const ClassInfo info = ClassInfo::of<UIButtonSocialNetShare, UIButton>("widgets.UIButtonSocialNetShare")
                                      .bind(&UIButtonSocialNetShare::_txtShareLabel, "tfLabel", OPTIONAL)
                                      .bind(&UIButtonSocialNetShare::_iconNetworkFacobook, "FbIcon", OPTIONAL)
                                      .bind(&UIButtonSocialNetShare::_iconNetworkOdnokashniki, "OkIcon", OPTIONAL);
    return info;
}

void UIButtonSocialNetShare::setButtonForOffline(UIButton* buttonForOffline, UIButton* buttonConnect) {
    _buttonForOffline = refTo(buttonForOffline);
    _buttonConnect = refTo(buttonConnect);
    updateButtonIcon();
}

void UIButtonSocialNetShare::withdraw() {
    _isWithdrawn = true;
    updateButtonIcon();
}

void UIButtonSocialNetShare::keepButtonForOffline() {
    _keepsFallback = true;
    updateButtonIcon();
}

void UIButtonSocialNetShare::onUIInitialized() {
    // The subscription lasts as long as this hold, which onDesrtoying() releases.
    _listening = SocialApi::getInstance().listen(player::SocialEvent::LOGIN_CHANGED,
                                                 {this, &UIButtonSocialNetShare::loginChanged});
    setTfObjectText(_txtShareLabel, services::T::domainText("common", "share"));
    updateButtonIcon();
}

void UIButtonSocialNetShare::updateButtonIcon() {
    const bool isOnline = net::ApiConnector::getInstance().online();
    const Ref<UIButton> connect = _buttonConnect.lock();
    const Ref<UIButton> fallback = _buttonForOffline.lock();

    const UIButton* shown = this;
    // Tested before the login, so that logging in can't bring a withdrawn button back. Without a
    // living fallback the flag has no effect and the usual choice applies.
    if (_isWithdrawn && fallback) {
        shown = fallback.get();
    } else if (!isOnline || !SocialApi::getInstance().isLoginedIn()) {
        // Connecting needs a connection: online but logged out, the connect button wins, while
        // offline it is passed over for the fallback. If neither helps, this button stays, so the
        // place is never left empty.
        shown = isOnline && connect ? connect.get() : fallback ? fallback.get() : this;
    }
    for (UIButton* const button : {static_cast<UIButton*>(this), connect.get(), fallback.get()}) {
        // A kept fallback is shown next to whichever button was chosen, not only next to this one.
        setVisibleIfPresent(button, button == shown || (_keepsFallback && button == fallback.get()));
    }
    // The icons matter only while this button is seen. A network other than those below leaves
    // both hidden.
    if (shown == this) {
        const std::string network = SocialApi::getInstance().networkCode();
        setVisibleIfPresent(_iconNetworkFacobook, network == NetworkCodes::FB || network == NetworkCodes::FB_INSTANT);
        setVisibleIfPresent(_iconNetworkOdnokashniki, network == NetworkCodes::OK);
    }
}

}  // namespace game::widgets
