#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "platform/base/Hold.h"
#include "platform/events/EventDispatcher.h"
#include "player/rewards/Reward.h"
#include "player/user/DailyBonusData.h"
#include "player/user/IUserModule.h"
#include "player/user/M3ChurnBonus.h"
#include "player/user/UserAdOffer.h"
#include "player/user/UserBoosters.h"
#include "player/user/UserCounters.h"
#include "player/user/UserLevel.h"
#include "player/user/UserLives.h"
#include "player/user/UserLocation.h"
#include "player/user/UserRewardEvent.h"
#include "player/user/UserSocialQuest.h"
#include "player/user/UserSpecialOffer.h"

namespace game::player {

class InviteInstallQuest;
class LeaderboardQuest;
class UserQuest;

/// The match-3 half of the player: lives, boosters, progress on the map, quests and offers. It is a module of the User.
///
/// Level and location records keep their identity while replies update them; only a new parse replaces them.
class M3User : public events::EventDispatcher, public IUserModule {
public:
    static M3User& instance();

    M3User();
    ~M3User() override;

    void parse(const Value& data) override;
    void updateData(const Value& response) override;
    /// While it is held, parse() leaves alone the offers and the rewards to claim, which only the server keeps up to
    /// date: the device's own record has them as of the last login, or not at all.
    Hold keepOffers();
    /// Forgets the levels and the locations.
    void clear() override;
    void activateWillChurnBonus() override { _m3ChurnBonus.activate(); }
    std::optional<int> getUserValue(std::string_view name) const override;
    /// Whether a record was parsed. Before that all counts are 0, and the quests and the video offers are null.
    bool loaded() const { return _quest != nullptr; }

    UserCounters& counters() { return _counters; }
    UserLives& lives() { return _lives; }
    UserBoosters& boosters() { return _boosters; }
    M3ChurnBonus& m3ChurnBonus() { return _m3ChurnBonus; }

    // Levels.

    const std::map<int, Ref<UserLevel>>& levels() const { return _levels; }
    /// Null for a level that the player hasn't reached.
    Ref<UserLevel> findLevel(int level) const;
    /// Updates a level's record from a map, or adds one and raises "openLevel". Null for anything but a map.
    Ref<UserLevel> updateLevel(const Value& ended);
    void parseLevels(const Value& list);

    /// The level that the player has to win next.
    int findLastLevel() const { return findLastLevelOnLocation(findLastOpenedLocation()); }
    /// The same, also where its location doesn't exist in this version of the game.
    int findLastLevelNonExists() const { return findLastLevelOnLocation(findLastOpenedLocation(false, true)); }
    /// The location's first level that isn't won; its last one when all are.
    int findLastLevelOnLocation(int location) const;
    int getCompletedLevelsNum(int location) const;
    bool isCompleteConcreteLevel(int level) const;
    bool isCompleteEndLevelOnLocation(int location) const;

    int getLevelStar(int level) const;
    int starsCount() const;
    int getCurrentStarsByLocation(const match3::LocationData& location) const;
    /// Average score of the levels that have one; 0 when none has.
    int avgScore() const;

    // Locations.

    /// In the order in which they arrived.
    const std::vector<Ref<UserLocation>>& locations() const { return _locations; }
    /// Null for a location that isn't open.
    Ref<UserLocation> findLocation(int location) const;
    /// Updates a location's record from a map, or adds one. Null for anything but a map.
    Ref<UserLocation> addLocation(const Value& openedLocation);
    void parseLocation(const Value& list);

    /// The highest number among the open regular (or bonus) locations; 0 for none. Event locations don't count.
    int findLastOpenedLocation(bool isBonus = false, bool allowNonExists = false) const;

    // These three choose among the open bonus locations, and return the number of the regular location that the chosen
    // one belongs to, or 0.

    /// The first one whose last level isn't won.
    int findFistOpenedBonusLocation() const;
    /// The unfinished one with the most wins, if it has any.
    int findBonusLocationWhichHaveMaxWinLevels() const;
    /// The last one in which the player has more stars than it needs.
    int findBonusLocationWhichNeedMinStarsForOpen() const;

    // Quests, offers and rewards. Those that a player may lack are null then.

    const Ref<UserQuest>& quest() const { return _quest; }
    const Ref<InviteInstallQuest>& inviteInstallQuest() const { return _inviteInstallQuest; }
    const Ref<LeaderboardQuest>& leaderboardQuest() const { return _leaderboardQuest; }
    UserSocialQuest& socialQuest() { return _socialQuest; }
    const Ref<UserSpecialOffer>& specialOffer() const { return _specialOffer; }
    UserRewardEvent& chests() { return _chests; }
    const Ref<UserAdOffer>& adOffer() const { return _adOffer; }
    const Ref<DailyBonusData>& dailyBonus() const { return _dailyBonus; }
    /// What the bonus location that was completed last has brought.
    const std::vector<Reward>& bonusRewards() const { return _bonusRewards; }
    /// Gifts of an administrator that the player hasn't been shown yet.
    const std::vector<Reward>& adminRewards() const { return _adminRewards; }
    void clearAdminRewards() { _adminRewards.clear(); }

    /// No entry of the record turns this on.
    bool allowFreeCoins() const { return false; }
    /// Whether the extra moves for a first payment are still on offer.
    bool availableFirstPayMoves() const { return _availableFirstPayMoves; }
    /// Whether a loss of the level that is being played takes a life: not among the first levels, nor if lives were
    /// unlimited when it began.
    bool paysLossWithLife() const;
    bool canSeeVideoAdvForLife() const;
    /// Whether the dialog that promotes other games may open by itself.
    bool canOpenChangeWindow() const;

    /// Notes the first loss of a life, and of the last life. To be called before the life is taken.
    void setLoseLifeInfo(int level);

    bool showStoryline = true;
    /// The level whose Play button was pressed last.
    int lastPlayLevel = 0;
    /// The levels at which the player first lost a life, lost the last one and ran out of lives; 0 for not yet.
    int levelFirstLifeLost = 0;
    int levelFirstAllLivesLost = 0;
    int levelFirstTotalDie = 0;

    /// What the dialog that promotes other games has done in this run.
    struct GameChangeHistory {
        std::map<std::string, int> showTimesDict;  ///< how often it showed each game
        bool dontShowAgain = false;
    } gameChange;

private:
    void parseOffers(const Value& data);
    Ref<UserLevel> storeLevel(const Value& data, bool silent);
    void updateQuestsAndOffers(const Value& response);
    void updateProgress(const Value& response);
    bool hasGameToPromote() const;

    UserCounters _counters;
    UserLives _lives;
    UserBoosters _boosters;
    std::map<int, Ref<UserLevel>> _levels;
    std::vector<Ref<UserLocation>> _locations;
    M3ChurnBonus _m3ChurnBonus{*this};

    Ref<UserQuest> _quest;
    Ref<InviteInstallQuest> _inviteInstallQuest;
    Ref<LeaderboardQuest> _leaderboardQuest;
    UserSocialQuest _socialQuest;
    Ref<UserSpecialOffer> _specialOffer;
    UserRewardEvent _chests;
    Ref<UserAdOffer> _adOffer;
    Ref<DailyBonusData> _dailyBonus;
    std::vector<Reward> _bonusRewards;
    std::vector<Reward> _adminRewards;
    bool _availableFirstPayMoves = false;
    bool _keepsOffers = false;
};

}  // namespace game::player
