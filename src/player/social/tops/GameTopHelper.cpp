/*
 * Loads the friends who play and keeps them in two forms: sorted by level, and as rows in the
 * server's order. friendsTop() answers from the cache or starts a load, in which TopHelper takes
 * the request from startLoad() and passes the reply to completeLoad(). The levels go into
 * SocialUser objects that the friends' list shares, so parseFriends() has to run before the sorted
 * list is built.
 */
#include "player/social/tops/GameTopHelper.h"

#include <algorithm>

#include "platform/base/SortBy.h"
#include "platform/base/quickSort.h"
#include "player/commands/Methods.h"
#include "player/social/SocialApi.h"
#include "player/social/UserRepository.h"
#include "shell/Repository.h"

namespace game::player {

using shell::SocialUser;

GameTopHelper& GameTopHelper::getInstance() {
    return context::AppContext::get<GameTopHelper>();
}

void GameTopHelper::friendsTop() {
    if (!_friendsTopCache.empty()) {
        dispatchEvent(events::Event(events::Event::COMPLETE));
    } else if (!isLoading()) {
        load();
    }
}

void GameTopHelper::clearCache() {
    _friendsTopCache.clear();
    _friendsLeaderboardCache.reset();
}

Ref<net::Method> GameTopHelper::startLoad() {
    // The reply is matched against this list, so friends who appear while the request is under way
    // wait for the next load.
    _list = SocialApi::getInstance().getAppFriendsInfo();
    return Methods::makeFriendsTop(SocialApi::getInstance().network(), UserRepository::idsOf(_list));
}

void GameTopHelper::completeLoad(const Value& reply) {
    const Value& response = reply["response"];
    const Value& entries = response["friends"];
    if (!entries.isList() || !std::ranges::all_of(entries.items(), &Value::isMap)) {
        return;
    }
    parseFriends(entries);
    parseOwnRow(response, /*takesServerName=*/false);

    std::vector<std::string> unknownToServer;
    _friendsTopCache.clear();
    // Friends missing from the reply keep the level they had, so only those still at 0 count as
    // unknown to the server.
    for (const Ref<SocialUser>& user : _list) {
        if (user->level == 0) {
            unknownToServer.push_back(user->userId);
        } else {
            _friendsTopCache.push_back(user);
        }
    }
    quickSort(_friendsTopCache, by(descending(&SocialUser::level)));
    if (!reply.has("local")) {  // the answer made offline lists nobody
        UserRepository::getInstance().setNotInGame(unknownToServer);
    }
}

void GameTopHelper::parseFriends(const Value& entries) {
    SocialUser& player = shell::Repository::getInstance()->socialUser;
    OrderedMap<std::string, SocialUser*> byId;
    for (const Ref<SocialUser>& user : _list) {
        byId.set(user->userId, user.get());
    }
    byId.set(player.userId, &player);

    std::vector<LeaderboardUser>& rows = _friendsLeaderboardCache.emplace();
    for (const Value& entry : entries.items()) {
        LeaderboardUser row = parseRow(entry);
        if (SocialUser** const user = byId.find(row.socialId)) {
            (*user)->level = entry["maxLevel"].isNumber() ? entry["maxLevel"].asInt() : entry["maxLevel"].toInt();
            row.name = (*user)->getFullName();
            row.photo = (*user)->photo;
            // Counts only the rows kept: when the second of three entries is nobody known here,
            // the third gets place 2.
            row.position = static_cast<int>(rows.size()) + 1;
            rows.push_back(std::move(row));
        }
    }
}

}  // namespace game::player
