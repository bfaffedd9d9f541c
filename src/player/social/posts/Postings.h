#pragma once

#include <deque>
#include <string>

#include "platform/base/Delegate.h"
#include "platform/events/Event.h"
#include "player/social/posts/PostingItem.h"

namespace game::match3 {
struct LocationData;
}

namespace game::player {

class UserLevel;

/// The catalogue of wall posts. A dialog takes a posting from here and gives it to post(), with the reference that the
/// builder's comment names.
class Postings : public Object {
public:
    static Postings& getInstance();

    void construct() override;

    /// Posts through the SocialApi, and calls back once with whether it was published.
    void post(const PostingItem& item, const std::string& postingRef, const std::string& ownerId,
              Delegate<void(bool published)> done);

    /// Builds the posting of a won level and posts it. `area` and `source` name the offering dialog for the analytics.
    void postWinLevel(const UserLevel& userLevel, int finalScore, const std::string& area, bool bossLevel,
                      const std::string& source);

    /// "post_location"
    static PostingItem getLocationCompletePosting(const match3::LocationData& location);
    /// "post_reward"
    static PostingItem getBonusLocationCompletePosting();
    static PostingItem getFriendsIviteRewardPosting();
    /// "post_unlockB"
    static PostingItem getBoostersUnlockPosting(const std::string& boosterName);
    /// "post_ldrboard"
    static PostingItem getLeaderboardPosting(int place, bool friends);
    static PostingItem getLeaderboardRewardPosting(bool presents, bool friends, const std::string& top);

    static PostingItem getQuestPosting();
    /// The two postings of a new farm level have the same text and differ in their picture.
    static PostingItem getFarmLvlRewardPosting(int level);
    static PostingItem getFarmLvlUpPosting(int level);
    /// The recipe's name is a text id. "{{lang}}" in the picture's path becomes the current language.
    static PostingItem getRecipePosting(const std::string& recipeName, const std::string& image);

private:
    void onPosting(events::Event& event);
    void onNetworkSwitched(events::Event& event);

    /// The events name no post, so answers go to the callers in the order in which they have posted.
    std::deque<Delegate<void(bool published)>> _waiting;
};

}  // namespace game::player
