#pragma once

#include "player/social/clients/DevApi.h"

namespace game::player {

/// The login that both networks of a phone share; subclasses ask their SDK for each step:
///
///     authorize -> onLoginCompleted -> requestMe -> (the two lists of friends) -> allDataGotten
///
/// Each login has a number, and a logout, a cancel or dispose() moves on to the next one. A step that is wrapped in
/// duringThisLogin() therefore never runs for a login that is over, however late the SDK answers.
class MobileNetworkApi : public DevApi {
public:
    void configure(events::EventDispatcher& dispatcher) override;
    void dispose() override;

    std::string network() const override;
    std::string defaultAvatar() const override { return "defaultAvatar.jpg"; }
    bool showVisaIcons() const override { return false; }
    bool isAllowedAppRate() const override { return true; }
    int requestFriendsLimit() const override { return 50; }

    void login() override;
    void cancelLogin() override;
    void logout() override;
    bool checkAutoLogin() override;
    bool isLoginingIn() const override { return _isLoginingIn; }
    bool isLoginedIn() const override { return _isLoggedIn && sdkSession().isLoggedIn; }
    std::string currentUserId() const override { return _currentUserId; }
    std::string accessToken() const override { return _userAccessToken; }

protected:
    struct SdkSession {
        bool isInitialized = false;
        bool isLoggedIn = false;
        std::string userId = {};
        std::string token = {};
    };

    MobileNetworkApi(std::string code, const char* logChannel) : DevApi(std::move(code)), _logChannel(logChannel) {}

    template <class... Args, class Step>
    Delegate<void(Args...)> duringThisLogin(Step step) {
        return Delegate<void(Args...)>::closure(this, [this, step, number = _loginNumber](Args... args) {
            if (number == _loginNumber) {
                step(args...);
            } else {
                onLateAnswer();
            }
        });
    }

    /// The SDK has a session, or has given up. An automatic login counts only for the account that the server knows.
    void onLoginCompleted(bool isAutoLogin);
    void allDataGotten();
    /// Enters the friend into the UserRepository. One who doesn't play never replaces an entry.
    static void registerFriend(shell::SocialUser user);
    void log(const std::string& line) const;

    const char* const _logChannel;
    bool _isLoggedIn = false;

private:
    virtual SdkSession sdkSession() const = 0;
    virtual void initSdk(Delegate<void()> done) = 0;
    virtual void logOutOfSdk() = 0;
    /// These two lead to onLoginCompleted(), or to logout().
    virtual void authorize() = 0;
    virtual void resumeSession() = 0;
    /// Reads the profile and the friends, and leads to allDataGotten(), or to logout().
    virtual void requestMe() = 0;

    void onInitCompleted();
    void onLateAnswer();

    int _loginNumber = 0;
    bool _isLoginingIn = false;
    bool _isInitCompleted = false;
    bool _isReadyToCheckAutoLogin = false;
    std::string _currentUserId;
    std::string _userAccessToken;
};

}  // namespace game::player
