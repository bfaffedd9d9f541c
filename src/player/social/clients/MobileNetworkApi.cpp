/*
 * Holds the login state of a phone's network, while virtual calls do the SDK's part. configure()
 * starts the SDK, and onInitCompleted() takes over its session. login() and checkAutoLogin() lead
 * to onLoginCompleted(), which stores the user id and the token and asks for the profile;
 * allDataGotten() ends the login and logout() undoes it. The outcome goes to M3Repository's
 * socNetStatus and out as events. Listeners may call back into this object, so the state is set
 * before an event is announced.
 */
#include "player/social/clients/MobileNetworkApi.h"

#include <fmt/format.h>

#include "net/ApiConnector.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/social/NetworkCodes.h"
#include "player/social/SocialEvent.h"
#include "player/social/UserRepository.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

using shell::SocNetStatus;

void MobileNetworkApi::log(const std::string& line) const {
    Cc::logch(_logChannel, line);
}

void MobileNetworkApi::configure(events::EventDispatcher& dispatcher) {
    _dispatcher = &dispatcher;
    log("configure :: _appName = " + shell::ApplicationConfig::getInstance().getParameter("appName").asString());
    initSdk({this, &MobileNetworkApi::onInitCompleted});
}

void MobileNetworkApi::dispose() {
    log("destroy");
    ++_loginNumber;
    DevApi::dispose();
}

void MobileNetworkApi::onInitCompleted() {
    if (!_dispatcher) {
        log("this intance is not actual");
        return;
    }
    const SdkSession session = sdkSession();
    log(fmt::format("onIniteCompleted :: isInitialized = {} :: isLoggedIn = {}", session.isInitialized,
                    session.isLoggedIn));
    _isInitCompleted = true;
    _isLoggedIn = session.isLoggedIn;
    // An automatic login that was asked for before the SDK was ready is made up for here. It needs
    // _isInitCompleted, which is therefore set first.
    if (_isReadyToCheckAutoLogin) {
        checkAutoLogin();
    }
    announce(SocialEvent::INIT_COMPLETED);
}

std::string MobileNetworkApi::network() const {
    // The network's own code counts only while both the user id and the token are known.
    return _currentUserId.empty() || _userAccessToken.empty() ? NetworkCodes::MOBILE : networkCode();
}

bool MobileNetworkApi::checkAutoLogin() {
    _isReadyToCheckAutoLogin = true;
    const SdkSession session = sdkSession();
    if (!_isInitCompleted || !session.isLoggedIn || _isLoginingIn) {
        return false;
    }
    if (!session.isInitialized) {
        logout();
        return false;
    }
    if (net::ApiConnector::getInstance().online()) {
        // A new number makes the waiting steps of an earlier attempt late before the session is
        // resumed.
        ++_loginNumber;
        resumeSession();
    } else {
        _isLoggedIn = false;
        log("offline = not logined in " + networkCode());
    }
    return true;
}

void MobileNetworkApi::login() {
    if (_isLoginingIn) {
        Cc::errorch(_logChannel, "login : already logining in!");
        return;
    }
    log("login");
    // The number and the flag change before authorize(): a wrapped callback copies the number when
    // it is made, and an answer that came at once would clear the flag.
    ++_loginNumber;
    _isLoginingIn = true;
    M3Repository::getInstance().socNetStatus = SocNetStatus::Connecting;
    authorize();
    announce(SocialEvent::LOGIN_CHANGED);
}

void MobileNetworkApi::onLoginCompleted(bool isAutoLogin) {
    const SdkSession session = sdkSession();
    const std::string syncedId = shell::ApplicationConfig::getInstance().socialId();
    log(fmt::format("onLoginCompleted :: getUserID = {} :: syncedWithSocailID = {}", session.userId, syncedId));
    _isLoginingIn = false;
    _isLoggedIn = session.isLoggedIn && !session.userId.empty() && !session.token.empty();
    _currentUserId = session.userId;
    _userAccessToken = session.token;
    // An SDK session for user "9" is dropped if the config knows "7" or no id at all. A login by
    // hand skips this check.
    if (isAutoLogin && (syncedId.empty() || session.userId != syncedId)) {
        log(fmt::format("onLoginCompleted :: login was cancelled, the syncedWithSocailID is invaild {} != {}", syncedId,
                        session.userId));
        logout();
        return;
    }
    // A listener may log out.
    const auto goOn = duringThisLogin([this] {
        if (_isLoggedIn) {
            requestMe();
        } else {
            M3Repository::getInstance().socNetStatus = SocNetStatus::Failed;
            allDataGotten();
        }
    });
    announce(SocialEvent::LOGIN_CHANGED);
    goOn();
}

void MobileNetworkApi::registerFriend(shell::SocialUser user) {
    // Read before the user is moved away.
    const bool overwrite = user.inGame;
    UserRepository::getInstance().registerUser(std::move(user), overwrite);
}

void MobileNetworkApi::allDataGotten() {
    SocNetStatus& status = M3Repository::getInstance().socNetStatus;
    if (isLoginedIn()) {
        status = SocNetStatus::Connected;
        announce(SocialEvent::SOCIAL_CONNECT);
    } else if (status == SocNetStatus::Connecting) {  // the SDK has lost its session on the way
        status = SocNetStatus::Failed;
    }
    announce(SocialEvent::LOGIN_CHANGED);
}

/// The player may have accepted the network's box after cancelling in the game. That session must not be kept.
void MobileNetworkApi::onLateAnswer() {
    log(_dispatcher ? "login was cancelled, ignore result" : "this intance is not actual");
    // Only when no login is running or held; otherwise the late answer of an old login would end
    // the session of a newer one.
    if (_dispatcher && !_isLoginingIn && !_isLoggedIn) {
        logOutOfSdk();
    }
}

void MobileNetworkApi::cancelLogin() {
    log("cancelLogin");
    if (_isLoginingIn || isLoginedIn()) {
        logout();
    }
}

void MobileNetworkApi::logout() {
    log(fmt::format("logout, _isLoginingIn={}, were logedIn? = {}", _isLoginingIn, _isLoggedIn));
    ++_loginNumber;
    _isLoginingIn = false;
    _currentUserId.clear();
    _userAccessToken.clear();
    // The old value is kept because the repository hears of a logout only if there was a login.
    // Cancelling an unfinished one just resets the state.
    const bool wasLoggedIn = std::exchange(_isLoggedIn, false);
    logOutOfSdk();

    M3Repository& repository = M3Repository::getInstance();
    UserRepository::getInstance().unregisterAllUsers();
    repository.setSocialUser(shell::SocialUser::placeholder());
    repository.socNetStatus = SocNetStatus::Disconnected;
    if (wasLoggedIn) {
        repository.onSocialNetworkLogout();
    }
    announce(SocialEvent::LOGIN_CHANGED);
    announce(SocialEvent::UPDATE_AVATARS);
}

}  // namespace game::player
