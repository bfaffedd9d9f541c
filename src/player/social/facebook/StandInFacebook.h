#pragma once

#include "player/social/clients/StandInAccount.h"
#include "player/social/facebook/IFacebookSdk.h"
#include "player/stand_in/StandInScript.h"

namespace game::player {

/// Takes the place of Facebook's SDK, and asks no network.
///
/// The script knows the calls by their methods' names, except "logIn" for the login with read permissions and, for the
/// Graph API, "me", "friends", "invitable_friends" and "graphPost". A scripted text is the raw reply, or the link.
class StandInFacebook : public Object, public IFacebookSdk {
public:
    void init(Done done) override;
    bool isInitialized() const override { return _isInitialized; }

    std::optional<AccessToken> currentAccessToken() const override;
    void refreshCurrentAccessToken(Done done) override;
    void logInWithReadPermissions(const std::vector<std::string>& permissions, Done done) override;
    void logInWithPublishPermissions(const std::vector<std::string>& permissions, Done done) override;
    void logOut() override;

    void api(const std::string& path, HttpMethod method, const Value& form, Done done) override;
    void appRequest(const AppRequest& request, Done done) override;
    void feedShare(const FeedPost& post, Done done) override;
    void shareLink(const LinkPost& post, Done done) override;

    void activateApp() override { script.note("activateApp"); }
    void logPurchase(float price, const std::string& currency, const Value& parameters) override;
    void getAppLink(LinkDone done) override { answerWithLink("getAppLink", done); }
    void fetchDeferredAppLinkData(LinkDone done) override { answerWithLink("fetchDeferredAppLinkData", done); }

    StandInScript script;
    StandInAccount account{"stand-in-facebook.txt", {"1042", "Alex", "Meadow", true, "alex"}};
    /// How long every token has left to live.
    int tokenLifetimeSeconds = 60 * 86'400;

private:
    /// On a success, `succeed` does the call's work and gives its reply.
    StandInScript::Done replying(Done done, std::function<Value()> succeed);
    void logIn(const char* call, const std::vector<std::string>& permissions, Done done);
    void share(const char* call, Value arguments, const std::string& text, const std::string& toId, Done done);
    void answerWithLink(const char* call, LinkDone done);
    Value friendsReply(bool playing) const;

    bool _isInitialized = false;
    std::vector<std::string> _permissions = {"user_friends"};
};

}  // namespace game::player
