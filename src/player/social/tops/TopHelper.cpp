#include "player/social/tops/TopHelper.h"

#include "net/ApiConnector.h"
#include "player/social/replyTexts.h"
#include "shell/Repository.h"

namespace game::player {

void TopHelper::resetPositionChanges() {
    _positionChanges = 0;
    dispatchEvent(events::Event(events::Event::COMPLETE));
}

void TopHelper::resetCache() {
    _positionChanges = 0;
    _userInfo.reset();
    clearCache();
    if (isLoading()) {
        load();
    }
}

void TopHelper::load() {
    _load = make<Object>();
    net::ApiConnector::getInstance().call(startLoad(),
                                          net::ReplyCallback::closure(_load.get(), [this](const Value& reply) {
                                              _load = nullptr;
                                              completeLoad(reply);
                                              dispatchEvent(events::Event(events::Event::COMPLETE));
                                          }));
}

LeaderboardUser TopHelper::parseRow(const Value& entry) {
    return {.name = scalarText(entry["user"]),
            .avgScore = entry["avgScore"].toInt(),
            .totalStars = entry["totalStars"].toInt(),
            .position = entry["position"].toInt(),
            .socialId = scalarText(entry["socialId"]),
            .photo = entry["photoUrl"].asString()};
}

void TopHelper::parseOwnRow(const Value& response, bool takesServerName) {
    _positionChanges = response["positionChanges"].toInt();
    if (response["userInfo"]["socialId"].isNull()) {
        return;
    }
    const shell::SocialUser& player = shell::Repository::getInstance()->socialUser;
    _userInfo = parseRow(response["userInfo"]);
    _userInfo->photo = player.photo;
    if (!takesServerName || _userInfo->name.empty()) {
        _userInfo->name = player.getFullName();
    }
}

}  // namespace game::player
