/*
 * Builds the rows of one level's top from the friends' scores, the player's own record and
 * invitations, and posts to the wall about a beaten friend. makeTopForLevel() uses the cached
 * scores or sends a request, and both ways lead to updateCurrentTop(), which dispatches the
 * finished rows. The player's score is read from the record each time, so a new best score shows
 * without another request. Only one level's scores are cached at a time.
 */
#include "player/social/tops/LevelTopHelper.h"

#include <fmt/format.h>

#include <algorithm>

#include "net/ApiConnector.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/commands/Methods.h"
#include "player/dialogs/openDialog.h"
#include "player/social/SocialApi.h"
#include "player/social/posts/Postings.h"
#include "player/social/replyTexts.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "services/storage/LocalData.h"
#include "services/text/SocialTexts.h"

namespace game::player {

namespace {

constexpr size_t MOST_INVITATION_ROWS = 6;

// Equal scores still get different places: two rows with 900 points become 1 and 2.
void inlinePlaces(std::vector<FriendTopData>& rows) {
    int place = 0;
    for (FriendTopData& row : rows) {
        row.place = ++place;
    }
}

}  // namespace

LevelTopHelper& LevelTopHelper::getInstance() {
    return context::AppContext::get<LevelTopHelper>();
}

void LevelTopHelper::resetCache() {
    _hasServerScores = false;
    if (_request) {
        makeTopForLevel(_level, static_cast<int>(_maxCount));
    }
}

void LevelTopHelper::makeTopForLevel(int level, int maxCount) {
    const SocialApi& social = SocialApi::getInstance();
    const std::vector<std::string> friends = social.getAppFriends();
    // At least 1, because makeTopList() may write to the last of the rows it has cut.
    _maxCount = std::max(maxCount, 1);
    // Drops the callback of an earlier request, whose scores would otherwise be added to the new
    // level's list.
    _request = nullptr;
    if (level == _level && _hasServerScores && !friends.empty()) {
        updateCurrentTop(_friendsTop);
        return;
    }
    _level = level;
    _hasServerScores = false;
    _friendsTop.clear();
    if (friends.empty()) {
        // A list of its own keeps the player's row out of _friendsTop, which stays empty here.
        std::vector<FriendTopData> nobody;
        updateCurrentTop(nobody);
        return;
    }
    _request = make<Object>();
    net::ApiConnector::getInstance().call(
        Methods::makeLevelTop(social.network(), level, friends),
        net::ReplyCallback::closure(_request.get(), [this](const Value& reply) { onTopReceivedCallback(reply); }));
}

/// A reply that can't be used gives a top without friends, which is not cached.
void LevelTopHelper::onTopReceivedCallback(const Value& reply) {
    // Cleared before the event goes out, so that a listener calling resetCache() doesn't repeat a
    // finished request.
    _request = nullptr;
    const Value& entries = reply["response"]["friends"];
    if (entries.isList() && std::ranges::all_of(entries.items(), &Value::isMap)) {
        // An answer made offline is shown but not cached, so the next call asks again.
        _hasServerScores = !reply.has("local");
        for (const Value& entry : entries.items()) {
            _friendsTop.push_back({scalarText(entry["socialId"]), entry["scores"].toInt()});
        }
    }
    updateCurrentTop(_friendsTop);
}

void LevelTopHelper::updateCurrentTop(std::vector<FriendTopData>& topFriends) const {
    M3Repository::getInstance().eventDispatcher().dispatchEvent(LevelTopEvent(makeTopList(topFriends)));
}

/// Also enters the player's row and the places into `topFriends`.
std::vector<FriendTopData> LevelTopHelper::makeTopList(std::vector<FriendTopData>& topFriends) const {
    const Ref<UserLevel> record = M3User::instance().findLevel(_level);
    if (!record) {
        return {};
    }
    const std::string& playerId = M3Repository::getInstance().socialUser.userId;
    if (record->scores != 0) {
        // The list can be the cache itself, which may still hold the player's row from an earlier
        // call.
        std::erase_if(topFriends, [&](const FriendTopData& row) { return row.socialId == playerId; });
        topFriends.insert(topFriends.begin(), {playerId, record->scores});  // in front, so that the player wins ties
        std::ranges::stable_sort(topFriends, std::greater(), &FriendTopData::scores);
    }
    // Numbered before the cut, so that each row keeps its place in the whole list.
    inlinePlaces(topFriends);

    std::vector<FriendTopData> rows = topFriends;
    if (record->scores != 0 && rows.size() > _maxCount) {
        const FriendTopData own = *std::ranges::find(rows, playerId, &FriendTopData::socialId);
        rows.resize(_maxCount);
        // With 5 rows allowed and the player in place 9, the places shown are 1, 2, 3, 4 and 9.
        if (own.place > std::ssize(rows)) {
            rows.back() = own;
        }
    }
    addInvitations(rows);
    return rows;
}

void LevelTopHelper::addInvitations(std::vector<FriendTopData>& rows) const {
    // Fixed before the loop adds rows. With 3 rows and a maximum of 10 the limit is 9, which
    // leaves room for 6 invitations; a maximum of 5 leaves room for 2.
    const size_t mostRows = std::min(_maxCount, rows.size() + MOST_INVITATION_ROWS);
    for (const Ref<shell::SocialUser>& user : SocialApi::getInstance().getNotAppFriendsInfo()) {
        if (rows.size() < mostRows) {
            rows.push_back({.socialId = user->userId, .notInGame = true});
        }
    }
}

void LevelTopHelper::postWall(int levelForMessage, int myScore, int friendScore, const shell::SocialUser& friendInfo,
                              Delegate<void()> wallPostCallBack) {
    const SocialApi& social = SocialApi::getInstance();
    // Copied, because the callback may run after the caller's friendInfo is gone.
    const std::string friendId = friendInfo.userId;
    const bool isInstant = social.network() == NetworkCodes::FB_INSTANT && !friendId.empty();
    // The second value is the difference without its sign, 300 for scores of 1500 and 1200,
    // computed in 64 bits so that the subtraction can't overflow.
    const PostingItem item{{services::SocialTexts::getId(isInstant ? "instant_best_result" : "myResultBetter"),
                            {PostingTranslation::literal(levelForMessage),
                             PostingTranslation::literal(std::abs(int64_t{myScore} - friendScore))}},
                           social.bestResultAttachment()};
    const auto onPosting = [this, friendId, wallPostCallBack](bool published) {
        _waitScreen.release();
        if (published) {
            Analytics::trackDesign("Viral:BeatFriendWallPost:Success", 1, M3Analytics::areaLevel(_level));
            services::LocalData::getInstance().setFloat(lastPostingKey(friendId), TimeUtil::getUTCTime());
        }
        Cc::log(fmt::format("onPosting success = {}", published));
        wallPostCallBack();
    };
    Cc::log("postingSocial");
    // Held before the post starts, so that the callback releases it even if it runs at once.
    _waitScreen = holdWaitScreen();
    Postings::getInstance().post(item, "post_beatF", friendId, Delegate<void(bool)>::closure(this, onPosting));
}

}  // namespace game::player
