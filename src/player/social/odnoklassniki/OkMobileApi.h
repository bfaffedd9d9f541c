#pragma once

#include "player/social/clients/MobileNetworkApi.h"
#include "player/social/odnoklassniki/OdnoklassnikiMobile.h"

namespace game::player {

/// The client of Odnoklassniki on phones. Its requests show no box: the game's own friends list chooses the recipients.
class OkMobileApi : public MobileNetworkApi {
public:
    explicit OkMobileApi(IOdnoklassnikiSdk& sdk);

    std::string getLocalizedId(std::string_view keyPrefix, std::string_view id) const override;
    std::string getLastLoginError() const override;
    bool havePermission(std::string_view /*name*/) const override { return false; }

    void showRequestBox(const Ref<SocialRequest>& request) override;
    /// A post for another player's wall goes out as a request to that player.
    void wallPost(const PostingItem& item, const std::string& postingRef, const std::string& ownerId) override;
    void postStory(const Story& story) override;

    void debugAuthWithCustomURL(const std::string& url);

private:
    SdkSession sdkSession() const override;
    void initSdk(Delegate<void()> done) override { _odnoklassnikiMobile->init(done); }
    void logOutOfSdk() override { _odnoklassnikiMobile->logout(); }
    void authorize() override;
    void resumeSession() override;
    void requestMe() override;

    void onMeCompleted(const std::optional<OkUserInfo>& info);
    void requestFriends();
    void sendSuggestion(const SocialRequest& request, const OdnoklassnikiMobile::ReplyCallback& done);
    void onPostStoryCallback(const std::string& reply);

    Ref<OdnoklassnikiMobile> _odnoklassnikiMobile;
};

}  // namespace game::player
