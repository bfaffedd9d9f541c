/*
 * Connects the game's common mobile network client to Facebook's SDK on phones. Opening the SDK,
 * logging out and reporting that the app became active go straight to the one FacebookMobile
 * object held here. A login, new or resumed, is followed by handlers that take the raw replies as
 * text.
 */
#pragma once

#include "player/social/clients/MobileNetworkApi.h"
#include "player/social/facebook/FacebookMobile.h"

namespace game::player {

/// The client of Facebook on phones.
class FbMobileApi : public MobileNetworkApi {
public:
    explicit FbMobileApi(IFacebookSdk& sdk);

    std::string getLastLoginError() const override;

    bool havePermission(std::string_view name) const override;
    void getPermission(const std::vector<std::string>& names) override;
    // Needs a logged-in player and a flag that is still false, so the question stays closed once
    // the flag is set.
    bool isAllowedToAskPublishPermission() const override { return isLoginedIn() && !_hasAskedForPublishPermission; }

    bool haveFriends() const override { return true; }
    void showRequestBox(const Ref<SocialRequest>& request) override;
    void showInviteBox() override;
    void wallPost(const PostingItem& item, const std::string& postingRef, const std::string& ownerId) override;
    void postStory(const Story& story) override;

    void onAcivateApp() override { _facebookMobile->onAcivateApp(); }
    void requestInstallParams() override;
    void logPurchase(float price, const std::string& currency, const Value& parameters) override;

private:
    SdkSession sdkSession() const override;
    void initSdk(Delegate<void()> done) override { _facebookMobile->init(done); }
    void logOutOfSdk() override { _facebookMobile->logout(); }
    void authorize() override;
    // Opens no login of its own: a session that the SDK has kept joins the path of a finished
    // login, and the argument tells the two apart.
    void resumeSession() override { onLoginCompleted(/*isAutoLogin=*/true); }
    void requestMe() override;

    void onMeCompleted(const std::string& reply);
    void requestFriends();
    void parseFriendsData(const std::string& reply);
    void onPostStoryCallback(const std::string& reply);
    void onInstallParamsReady();
    void onLaunchParamsReady();

    Ref<FacebookMobile> _facebookMobile;
    bool _hasAskedForPublishPermission = false;
    // Neither is ever reset: a network that keeps failing must not keep the game in a loop.
    bool _reloginedOnError = false;
    int _getMeRetries = 0;
};

}  // namespace game::player
