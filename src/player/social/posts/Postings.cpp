/*
 * Builds the wall posts for the game's occasions, sends them through SocialApi and brings each
 * outcome back to its caller. A builder pairs text ids and parameters with a picture's address,
 * and the text is translated only when the network asks for it. post() queues the caller's
 * callback, and the events of SocialApi then answer the queue from the front. A switch of network
 * answers all that still wait with a failure.
 */
#include "player/social/posts/Postings.h"

#include <fmt/format.h>

#include "match3/levels/LocationManager.h"
#include "platform/context/AppContext.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/locations/LocationFactory.h"
#include "player/quests/QuestItem.h"
#include "player/social/SocialApi.h"
#include "player/social/posts/StoryUtils.h"
#include "player/social/progressSocialQuest.h"
#include "player/user/UserLevel.h"
#include "services/text/SocialTexts.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

namespace {

std::string postPicture(std::string_view path) {
    return shell::ApplicationConfig::getInstance().getFullPath(fmt::format("misc/posts/{}", path));
}

PostingItem posting(std::string_view keyName, std::vector<PostingTranslation> params, std::string_view picture) {
    return {{services::SocialTexts::getId(keyName), std::move(params)}, postPicture(picture)};
}

// This is a text id and not a literal, so the game's name is translated along with the rest of the
// text.
PostingTranslation gameName() {
    return {"common_game_name"};
}

}  // namespace

Postings& Postings::getInstance() {
    return context::AppContext::get<Postings>();
}

// Success and cancel share a handler because either one uses up a place in the queue.
void Postings::construct() {
    for (const auto& type : {SocialEvent::POST_SUCCESS, SocialEvent::POST_CANCELED}) {
        SocialApi::getInstance().addEventListener(type, {this, &Postings::onPosting});
    }
    SocialApi::getInstance().addEventListener(SocialEvent::NETWORK_SWITCHED, {this, &Postings::onNetworkSwitched});
}

void Postings::post(const PostingItem& item, const std::string& postingRef, const std::string& ownerId,
                    Delegate<void(bool published)> done) {
    // The callback must be queued before the post is sent: a network can announce the outcome
    // inside wallPost(), as OkMobileApi does without a session, and the event would then miss its
    // caller.
    _waiting.push_back(std::move(done));
    SocialApi::getInstance().wallPost(item, postingRef, ownerId);
}

void Postings::onPosting(events::Event& event) {
    if (!_waiting.empty()) {
        // The callback is copied and taken off the queue before it runs, so that it may call
        // post() itself without disturbing the order. An event that finds the queue empty is
        // ignored.
        const Delegate<void(bool)> done = _waiting.front();
        _waiting.pop_front();
        done(event.type() == SocialEvent::POST_SUCCESS);
    }
}

/// The network that was left answers no more.
void Postings::onNetworkSwitched(events::Event& /*event*/) {
    // The queue is emptied before the callbacks run, so a post made by one of them joins the new
    // queue and isn't failed along with the old ones.
    for (const Delegate<void(bool)>& done : std::exchange(_waiting, {})) {
        done(false);
    }
}

void Postings::postWinLevel(const UserLevel& userLevel, int finalScore, const std::string& area, bool bossLevel,
                            const std::string& source) {
    // On this network nothing is posted or tracked, and the method has no callback to tell the
    // caller so.
    if (SocialApi::getInstance().network() == NetworkCodes::YM) {
        return;
    }
    const int level = userLevel.level;
    const bool isBonus = match3::LocationManager::getInstance().getLocationFromLevel(level)->isBonus;
    // The suffixes add up: a boss level in a bonus location uses "tryToOvertakeMe_bonus_boss", an
    // ordinary level plain "tryToOvertakeMe".
    const PostingItem item =
        posting(fmt::format("tryToOvertakeMe{}{}", isBonus ? "_bonus" : "", bossLevel ? "_boss" : ""),
                {PostingTranslation::literal(userLevel.name()), PostingTranslation::literal(finalScore)},
                StoryUtils::getInstance().getImageLevelComplete(bossLevel));
    // The closure copies the level's number and the source, because the answer may come after the
    // caller's objects are gone.
    post(item, "post_level", "", Delegate<void(bool)>::closure(this, [level, source](bool published) {
             if (published) {
                 Analytics::trackDesign("Viral:LevelResultsWallPost:Success", 1, M3Analytics::areaLevel(level));
                 FirebaseEventSender::postScore(level, source);
                 progressSocialQuest(QuestItem::POST_WIN);
             }
         }));
    // Counts the offer whatever becomes of it; the closure above tracks only a published post.
    Analytics::trackDesign("Viral:LevelResultsWallPost:Proposed", 1, area);
}

/// All bonus locations share a picture. Their numbers begin with 1 at the second location, because the first has none.
PostingItem Postings::getLocationCompletePosting(const match3::LocationData& location) {
    // The title is a text of its own inside the message. For a bonus location whose parent is
    // number 2 it takes the parameter 1.
    const PostingTranslation title =
        location.isBonus ? PostingTranslation{"locationCompleteDialog_candyfactory_title",
                                              {PostingTranslation::literal(location.parentLocation() - 1)}}
                         : PostingTranslation{LocationFactory::getLocationTitlePosting(location)};
    // A location's own message replaces the common one and gets the same two parameters, the title
    // and the game's name, in that order.
    return {{location.postingMessage.empty() ? "socialTexts_locationComplete" : location.postingMessage,
             {title, gameName()}},
            postPicture("locations/location_" + (location.isBonus ? "bonus" : location.assetId) + ".jpg")};
}

PostingItem Postings::getBonusLocationCompletePosting() {
    return posting("earn_reward", {gameName()}, "earnReward.jpg");
}

PostingItem Postings::getFriendsIviteRewardPosting() {
    return posting("friendsInviteRewardShare", {}, "invite_friends_reward.jpg");
}

PostingItem Postings::getBoostersUnlockPosting(const std::string& boosterName) {
    return posting("boostersUnlockPosting", {}, "boosters/" + boosterName + ".jpg");
}

PostingItem Postings::getLeaderboardPosting(int place, bool friends) {
    constexpr const char* PODIUM[] = {"first", "second", "third"};
    // Place 2 reads PODIUM[1] and gives "leaderboard/second_place.jpg". The range check keeps the
    // index inside the array, so 4 and above, and also 0 and below, use the "fourth" picture.
    return posting(friends ? "leaderboardPlaceFriends" : "leaderboardPlaceTop", {PostingTranslation::literal(place)},
                   fmt::format("leaderboard/{}_place.jpg", place >= 1 && place <= 3 ? PODIUM[place - 1] : "fourth"));
}

PostingItem Postings::getLeaderboardRewardPosting(bool presents, bool friends, const std::string& top) {
    // The first place gets the podium post, and `presents` then has no effect. For another value,
    // such as "100", it only chooses between two pictures.
    if (top == "1") {
        return getLeaderboardPosting(1, friends);
    }
    return posting(friends ? "leaderboardRewardFriends" : "leaderboardRewardTop", {PostingTranslation::literal(top)},
                   presents ? "leaderboard/top_100_presents_horisontal.jpg" : "leaderboard/top_100_horisontal.jpg");
}

PostingItem Postings::getFarmLvlRewardPosting(int level) {
    return posting("lvl_reward", {PostingTranslation::literal(level)}, "farmLvlReward.jpg");
}

PostingItem Postings::getFarmLvlUpPosting(int level) {
    return posting("lvl_reward", {PostingTranslation::literal(level)}, "farmLvlUp.jpg");
}

PostingItem Postings::getQuestPosting() {
    return posting("questShare", {}, "quest_complete.jpg");
}

PostingItem Postings::getRecipePosting(const std::string& recipeName, const std::string& image) {
    // The picture's path is taken from the root and not from "misc/posts/", so this doesn't go
    // through posting(). The language is put into the path now, while the name is translated when
    // the text is rendered.
    return {{services::SocialTexts::getId("new_recipe"), {PostingTranslation{recipeName}}},
            StoryUtils::localizeImagePath(shell::ApplicationConfig::getInstance().getFullPath(image))};
}

}  // namespace game::player
