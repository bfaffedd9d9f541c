/*
 * Passes the game's social calls to one replaceable network client and adds what doesn't depend on
 * the network: the choice of the client, lookups of friends, and the way to the friends list.
 * configure() picks the first client and switchNetwork() a later one; both go through useClient().
 * A switch is announced only when the new client reports INIT_COMPLETED, and _isSwitchingNetwork
 * carries the request until then. The friends list opens behind a connection check and a login
 * check, whose dialogs lead back into the same method.
 */
#include "player/social/SocialApi.h"

#include <fmt/format.h>

#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/openDialog.h"
#include "player/rewards/Reward.h"
#include "player/social/SocialNetworkConnectManager.h"
#include "player/social/UserRepository.h"
#include "player/social/facebook/FbMobileApi.h"
#include "player/social/gifts/GiftHelper.h"
#include "player/social/odnoklassniki/OkMobileApi.h"
#include "player/social/saveStartParameter.h"
#include "services/storage/LocalData.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

using context::AppContext;
using shell::ApplicationConfig;
using shell::SocialUser;
using shell::SocialUsers;

namespace {

/// The preference that tells of a change between the networks.
constexpr const char* SWITCHED_KEY = "networkSwitched";

bool isPhone() {
    return ApplicationConfig::getInstance().isMobile();
}

// Any code but OK gives the Facebook client, so an empty or web-only code such as "VK" still
// yields a working choice on a phone.
Ref<DevApi> makePhoneClient(std::string_view code) {
    if (code == NetworkCodes::OK) {
        return make<OkMobileApi>(AppContext::get<IOdnoklassnikiSdk>());
    }
    return make<FbMobileApi>(AppContext::get<IFacebookSdk>());
}

}  // namespace

SocialApi& SocialApi::getInstance() {
    return AppContext::get<SocialApi>();
}

// The choice of the network.

void SocialApi::configure(const Value& config) {
    std::string code = (config.has("network") ? config : config["response"])["network"].asString();
    Cc::log("SocialMobileApi :: configure : network = " + code);
    if (!isPhone()) {
        useClient(DevApi::forWebNetwork(code));
        return;
    }
    // A switch made by the player outranks the country check. With code "OK" and a country outside
    // the SNG list, the result is FB while the preference is unset, but stays OK once it is 1.
    // Without a "userCountryCode" the code is kept too.
    const bool isOwnChoice = services::LocalData::getInstance().getInt(SWITCHED_KEY) == 1;
    if (code == NetworkCodes::OK && !isOwnChoice && config.has("userCountryCode") &&
        !services::CountyHelper::isSNGCountry(config["userCountryCode"].asString())) {
        code = NetworkCodes::FB;
        Cc::log("SocialMobileApi :: configure : can't be SNG soc net for non-SNG users,  network => " + code);
    }
    useClient(makePhoneClient(code));
}

// `api` must not be null, since _api is used without a check everywhere. The listener is added
// before configure(), so an INIT_COMPLETED sent from within that call is not missed. The new
// client is already in place while the old one is disposed, so a call made meanwhile reaches the
// new one.
void SocialApi::useClient(Ref<DevApi> api) {
    addEventListener(SocialEvent::INIT_COMPLETED, {this, &SocialApi::onInitCompleted});
    std::exchange(_api, std::move(api))->dispose();
    client()->configure(*this);
}

// Compares with network(), not networkCode(): on a phone that is "mobile" before a login, so a
// logged-out player who picks the network already chosen still gets a fresh client. A web build
// keeps its network, and no event follows for a different code.
void SocialApi::switchNetwork(const std::string& code) {
    if (network() == code) {
        Cc::log("SocialMobileApi :: switchNetwork() : skip because it is already " + code);
        dispatchEvent(SocialEvent(SocialEvent::NETWORK_SWITCHED));
    } else if (isPhone()) {
        Cc::log(fmt::format("SocialMobileApi :: switchNetwork() : from {} to {}", networkCode(), code));
        // Must come before useClient(), because it goes to the client that is being left.
        logout();
        if (saveStartParameter("network", code)) {
            Cc::log("SocialMobileApi :: switchNetwork() : config.flashVars updated");
        }
        services::LocalData::getInstance().setInt(SWITCHED_KEY, 1);
        // Set before useClient(), since the new client may finish its start while it is being
        // configured.
        _isSwitchingNetwork = true;
        useClient(makePhoneClient(code));
    }
}

// In a web build only the country counts. On a phone outside those countries, one of three signs
// is enough: the language, a present network other than Facebook, or an earlier switch. A phone
// with FB, another language and no switch gives false.
bool SocialApi::knowsSeveralNetworks() const {
    return ApplicationConfig::getInstance().isSNGCountry() ||
           (isPhone() && (services::CountyHelper::isCurrentSNGLanguage() || networkCode() != NetworkCodes::FB ||
                          services::LocalData::getInstance().getInt(SWITCHED_KEY) == 1));
}

// Clearing the flag while reading it makes one switch give one NETWORK_SWITCHED; the start of the
// first client passes without it.
void SocialApi::onInitCompleted(events::Event& /*event*/) {
    if (std::exchange(_isSwitchingNetwork, false)) {
        dispatchEvent(SocialEvent(SocialEvent::NETWORK_SWITCHED));
    }
}

void SocialApi::debugAuthWithCustomURL(const std::string& url) {
    if (const Ref<OkMobileApi> odnoklassniki = std::dynamic_pointer_cast<OkMobileApi>(_api)) {
        odnoklassniki->debugAuthWithCustomURL(url);
    }
}

// What the client does.

std::string SocialApi::getLocalizedId(std::string_view keyPrefix, std::string_view id) const {
    return _api->getLocalizedId(keyPrefix, id);
}

// Only web builds announce the change of focus; on a phone this does nothing. Callers run it
// before the network's own window opens, so listeners can react first.
void SocialApi::toNativeWindow() {
    if (!isPhone()) {
        dispatchEvent(SocialEvent(SocialEvent::FOCUS_CHANGED));
    }
}

void SocialApi::showRequestBox(const Ref<SocialRequest>& request) {
    toNativeWindow();
    client()->showRequestBox(request);
}

void SocialApi::showInviteBox() {
    Cc::logch("SocialMobileApi", "show invite box:");
    toNativeWindow();
    client()->showInviteBox();
}

void SocialApi::wallPost(const PostingItem& item, const std::string& postingRef, const std::string& ownerId) {
    toNativeWindow();
    client()->wallPost(item, postingRef, ownerId);
}

void SocialApi::logPurchase(float price, const std::string& currency, const Value& parameters) {
    _api->logPurchase(price, currency, parameters);
}

bool SocialApi::hasInBookmarks() const {
    return !isPhone();
}

bool SocialApi::showPrivacyPolicy() const {
    return !ApplicationConfig::getInstance().privacyUrl().empty();
}

std::string SocialApi::bestResultAttachment() const {
    return ApplicationConfig::getInstance().getFullPath("misc/posts/best_result.jpg");
}

// Friends.

SocialUsers SocialApi::getAllFriendsInfo(int count) const {
    // The empty filter selects friends whether or not they play.
    return UserRepository::getInstance().selectUsers({}, count);
}

SocialUsers SocialApi::getAppFriendsInfo() const {
    return UserRepository::getInstance().selectUsers(&SocialUser::inGame);
}

std::vector<std::string> SocialApi::getAppFriends() const {
    return UserRepository::getInstance().selectUserIds(&SocialUser::inGame);
}

SocialUsers SocialApi::getNotAppFriendsInfo() const {
    return UserRepository::getInstance().selectUsers(std::not_fn(&SocialUser::inGame));
}

Ref<SocialUser> SocialApi::getFriendInfo(std::string_view id) const {
    return UserRepository::getInstance().findUser(id);
}

std::vector<std::string> SocialApi::getFriendsUrls(int max) const {
    std::vector<std::string> urls;
    for (const Ref<SocialUser>& user : getAllFriendsInfo(max)) {
        urls.push_back(user->photo);
    }
    return urls;
}

SocialUser SocialApi::adminSocialProfile() const {
    constexpr const char* PHOTO = "applicationAvatar.jpg";
    // A phone gets the bare file name, a web build the full path to the same picture.
    return {.userId = "0",
            .firstName = services::T::domainText("social", "admin_name"),
            .photo = isPhone() ? PHOTO : ApplicationConfig::getInstance().getFullPath(PHOTO)};
}

// The friends list.

void SocialApi::openFriendListDialog(const Ref<FriendsListParams>& params) {
    // `params` must not be null; it is read here before any check.
    Cc::log(fmt::format("openFriendListDialog requestId:{}, giftId:{}, callback!=null:{}", params->requestId,
                        params->giftId, static_cast<bool>(params->callback)));
    // The closure runs this method from the top, so the login is still checked after the
    // connection is back. It holds its own reference to `params`, which the caller may have let go
    // by then.
    if (ConnectDialog::showIfOffline(
            Delegate<void()>::closure(this, [this, params] { openFriendListDialog(params); }))) {
        return;
    }
    if (!isLoginedIn()) {
        const auto retry = Delegate<void()>::closure(this, [this, params] { openFriendListDialogRetry(params); });
        // With several networks in question the player chooses one first; otherwise the login goes
        // straight to the present network. Both ways end in the same retry.
        if (knowsSeveralNetworks()) {
            SocialNetworkConnectManager::getInstance().showSwitchNetworkDialog(retry);
        } else {
            SocialNetworkConnectManager::getInstance().logInOutAndShowDialog(true, false, retry);
        }
        return;
    }
    // Any one of the three signs is enough: a request for LIFE opens the lives dialog even when
    // its reference is neither SEND nor ASK.
    const bool isAboutLives = params->reference == RefsConstants::SEND || params->reference == RefsConstants::ASK ||
                              params->requestId == RewardNames::LIFE;
    const shell::DialogKey<FriendsListParams> key = isAboutLives ? FRIENDS_SEND_LIVES_DIALOG : FRIENDS_LIST_DIALOG;
    // The callback also runs when openDialog() refuses, so that the caller is not left waiting for
    // a list that never opened.
    if (isDialogOpen(key.id) || !openDialog(key, params, {.top = true})) {
        params->callback();
    }
}

/// The connect dialog has closed. A player who has declined to log in is not asked again.
void SocialApi::openFriendListDialogRetry(const Ref<FriendsListParams>& params) {
    // Goes through the whole method again, because the connection may have been lost during the
    // login or a list opened meanwhile.
    if (isLoginedIn()) {
        openFriendListDialog(params);
    } else {
        params->callback();
    }
}

void SocialApi::updateSocialRequestByFriendsListParams(const Ref<FriendsListParams>& params, SocialRequest& request) {
    // The text is made for the first selected friend only, however many are selected; with no
    // selection the helper gets null.
    request.message = GiftHelper::getTextRequest(params->select.empty() ? nullptr : params->select[0].get(), *params);
    request.reference = GiftHelper::getRef(*params);
}

}  // namespace game::player
