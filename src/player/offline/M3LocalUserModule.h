#pragma once

#include <optional>

#include "player/offline/ILocalUserModule.h"
#include "player/offline/M3LocalLocationsProcessor.h"
#include "player/offline/UserLocalTimestamp.h"

namespace game::player {

/// The match-3 part of the offline user record: lives, boosters, counters, the tutorial, the daily bonus and the
/// locations. Times are server times in milliseconds, and a negative one stands for now.
class M3LocalUserModule : public Object, public ILocalUserModule {
public:
    static M3LocalUserModule& instance();

    void setUser(Value user) override;
    std::span<const std::string_view> getUpdateFields() const override;
    void fromResponse(Value& updatedData) override;
    void updateSavedUser(Value& user) override;
    void applyRewardsDrop(const RewardResults& rewardDrop) override;
    void moduleApplyRewards(std::span<const Reward> rewards) override;
    /// Puts in the record's own maps, not copies.
    void addCommonDataToEmulatedResponse(Value& response) override;

    M3LocalLocationsProcessor& locationProcessor() { return _locationProcessor; }

    // The record's own maps.

    Value getBoosters();
    Value getLives();
    Value getCounters();
    int64_t getLastLogin() const { return _user["lastLogin"].asInt64(); }

    // Lives.

    /// Reserves a life for the level that starts. It is only taken when checkReservedLives(true) follows.
    void removeLife();
    bool hasReservedLife() const;
    /// Ends the reservation: after a win with false; after a loss, a quit, or a run that was killed, with true. The
    /// wait for new lives begins when the first one is lost.
    void checkReservedLives(bool removeFromUser);
    /// A run has ended in the middle of a level, which costs the reserved life. The level may have been won, which a
    /// server hears only after the next start: then the life comes back, unless another level has begun.
    void takeLifeOfInterruptedLevel();
    void returnLifeOfInterruptedLevel();
    void forgetInterruptedLevel();
    /// May go above the maximum.
    void addLife(int count);
    /// Sets the lives to their maximum.
    void restoreLifes();
    /// Adds lives that time has restored, up to the maximum, and moves the restoration stamp.
    void addRestoredLives(int restoredAmount, double timeMs);
    void setLivesRestored(double timeMs);

    bool hasUnlimitedLives() const;
    /// Extends unlimited lives that are running; otherwise they start now.
    void addUnlimitedLives(int seconds);
    /// Unlimited lives that were granted in the future would last until then: the device's clock was ahead, or is
    /// behind now. What they had left then counts from the moment at which that is noticed, until the clock is ahead
    /// again. Each call also notes that they have been seen running.
    double endOfUnlimitedLives();
    /// To be called once they have run out.
    void endUnlimitedLives();
    /// Unlimited lives that ended because the device's clock was ahead go on when it is right again, with no more than
    /// they had left when they were last seen. Returns their end, or 0 where there are none.
    double resumeUnlimitedLives();

    // Boosters.

    /// Never takes the count below 0. A name that the stock lacks is logged and ignored.
    void useBooster(std::string_view boosterName, int count);
    void addBooster(std::string_view boosterName, int count);

    // The rest of the record.

    void updateDailyBonus(int loginSeries, bool loginBonus, int64_t lastLogin);
    void updateDailyBonusCurrent(int current);
    void setLoseLifeInfo(int levelFirstLifeLost, int levelFirstAllLivesLost, int levelFirstTotalDie);
    void updateTutorialParams(const Value& params);
    void clearAdminRewards();

private:
    void grant(std::string_view itemName, int count);
    /// 0 ends unlimited lives.
    void setUnlimitedLifeExpirationTimer(double timeMs);
    /// Sets an entry of the record, or of a map in it, and marks the record for saving.
    static void change(Value map, std::string_view key, const Value& value);

    Value _user = Value::map();
    M3LocalLocationsProcessor _locationProcessor;
};

}  // namespace game::player
