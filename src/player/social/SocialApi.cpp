#include "player/social/SocialApi.h"

#include "platform/base/Log.h"
#include "platform/context/AppContext.h"

namespace game::player {

SocialApi& SocialApi::getInstance() {
    return context::AppContext::get<SocialApi>();
}

std::string SocialApi::network() const {
    notBuiltYet("the clients of social networks");
    return "mobile";
}

std::string SocialApi::networkCode() const {
    notBuiltYet("the clients of social networks");
    return "FB";
}

std::string SocialApi::currentUserId() const {
    notBuiltYet("logins to social networks");
    return {};
}

std::string SocialApi::accessToken() const {
    notBuiltYet("logins to social networks");
    return {};
}

bool SocialApi::checkAutoLogin() {
    notBuiltYet("logins to social networks");
    return false;
}

void SocialApi::onAcivateApp() {
    notBuiltYet("the clients of social networks");
}

bool SocialApi::openFriendListDialog(const FriendsRequest&) {
    notBuiltYet("the friends list");
    return false;
}

void SocialApi::postBestResult(std::string_view, std::string_view) {
    notBuiltYet("wall posts");
    dispatchEvent(events::Event(POST_CANCELED));
}

}  // namespace game::player
