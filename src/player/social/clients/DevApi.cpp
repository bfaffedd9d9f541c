/*
 * Stands in for a social network where none is used: it reports a connected player at once,
 * answers requests without sending them and cancels posts. Events go through announce() to the
 * dispatcher given to configure(), which has to run first for them to be heard.
 */
#include "player/social/clients/DevApi.h"

#include <fmt/format.h>

#include <algorithm>

#include "player/M3Repository.h"
#include "player/social/NetworkCodes.h"
#include "player/social/SocialEvent.h"
#include "player/social/UserRepository.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

using shell::ApplicationConfig;

Ref<DevApi> DevApi::forWebNetwork(std::string_view code) {
    constexpr std::string_view WEB_NETWORKS[] = {NetworkCodes::FB, NetworkCodes::FB_INSTANT, NetworkCodes::OK,
                                                 NetworkCodes::VK, NetworkCodes::YM};
    return make<DevApi>(std::string(std::ranges::count(WEB_NETWORKS, code) > 0 ? code : NetworkCodes::DEV));
}

void DevApi::configure(events::EventDispatcher& dispatcher) {
    _dispatcher = &dispatcher;
    // Connected alone starts no account binding here, because this client's currentUserId() is
    // empty.
    M3Repository::getInstance().socNetStatus = shell::SocNetStatus::Connected;
    M3Repository::getInstance().setSocialUser({ApplicationConfig::getInstance().userId(), "dev", "user"});
}

std::string DevApi::defaultAvatar() const {
    return ApplicationConfig::getInstance().getFullPath("defaultAvatar.jpg");
}

std::string DevApi::getLocalizedId(std::string_view keyPrefix, std::string_view id) const {
    // The text is looked up under "facebook" whatever the network: prefix "item_" and id "7" give
    // the text of "item_facebook" followed by "7".
    return services::T::domainText(fmt::format("{}facebook", keyPrefix), "gameId").append(id);
}

bool DevApi::haveFriends() const {
    // The limit of 1 ends the search at the first friend.
    return !UserRepository::getInstance().selectUsers({}, 1).empty();
}

void DevApi::showRequestBox(const Ref<SocialRequest>& request) {
    // The request keeps its initial FAIL result, and its callback is taken out so that it cannot
    // run twice.
    std::exchange(request->callback, {})(request);
}

void DevApi::wallPost(const PostingItem& /*item*/, const std::string& /*postingRef*/, const std::string& /*ownerId*/) {
    announcePost(false);
}

void DevApi::announce(events::EventOf<SocialEvent> type) const {
    if (_dispatcher) {
        _dispatcher->dispatchEvent(SocialEvent(type));
    }
}

void DevApi::announcePost(bool published) const {
    announce(published ? SocialEvent::POST_SUCCESS : SocialEvent::POST_CANCELED);
    // The dispatcher is checked anew for the second event, so a listener that disposes the client
    // during the first one stops it.
    if (published) {
        announce(SocialEvent::POST_SUCCESS_STATISTIC);
    }
}

}  // namespace game::player
