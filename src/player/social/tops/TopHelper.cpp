/*
 * Runs the loads of the tops derived from it, and keeps the player's own row with the places that
 * measure a climb. load() sends the request from startLoad(), passes the reply to completeLoad()
 * and then dispatches Event::COMPLETE, even when the reply was refused. The place last seen gives
 * the position change, while the place last checked serves takeClimb().
 */
#include "player/social/tops/TopHelper.h"

#include <utility>

#include "net/ApiConnector.h"
#include "platform/base/clampedSum.h"
#include "player/social/replyTexts.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

void TopHelper::resetPositionChanges() {
    _positionChanges = 0;
    _seenPlace = _userInfo ? _userInfo->position : 0;
    dispatchEvent(events::Event(events::Event::COMPLETE));
}

int TopHelper::takeClimb() {
    const int place = _userInfo ? _userInfo->position : 0;
    // Without an earlier check, place 5 after a rise of 3 gives 8. Later calls start from the
    // place checked last, so the same climb isn't returned twice.
    const int placeBefore = _checkedPlace > 0 ? _checkedPlace : clampedSum(place, _positionChanges);
    _checkedPlace = place;
    return placeBefore;
}

void TopHelper::resetCache() {
    _positionChanges = 0;
    _userInfo.reset();
    clearCache();
    // The reply under way belongs to the time before the reset, so a new request takes its place.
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
    if (const std::string token = shell::ApplicationConfig::getInstance().token();
        std::exchange(_accountOfPlaces, token) != token) {
        // Places remembered for another account would give a false climb.
        _seenPlace = _checkedPlace = 0;
    }
    if (_seenPlace > 0) {
        // Seen at 12 and now at 9 gives 3, which replaces the server's count.
        _positionChanges = _seenPlace - _userInfo->position;
    }
}

}  // namespace game::player
