/*
 * Keeps the match-3 entries of the offline user record and applies replies, rewards and play to
 * them. The maps inside the record are handed out as shared handles, so a change to one is a
 * change to the record, and userChanged() then marks it for saving. A level reserves a life at its
 * start and settles it at its end. Unlimited lives are kept as several time stamps, which are
 * compared with each other to cope with a device clock that jumps. setUser() comes first, as it
 * supplies the record and its locations.
 */
#include "player/offline/M3LocalUserModule.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/base/Numbers.h"
#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/recordEditing.h"
#include "player/rewards/RewardManager.h"
#include "player/time/TimeUtil.h"

namespace game::player {

namespace {

// fromResponse() takes over these keys one by one. A key that is not listed here doesn't reach the
// record through that loop.
constexpr std::string_view M3_UPDATE_FIELDS[] = {"boosters",
                                                 "lives",
                                                 "quest",
                                                 "billingAction",
                                                 "dailyBonus",
                                                 "counters",
                                                 "chests",
                                                 "shopProfileType",
                                                 "profileType",
                                                 "shopProfileGroup",
                                                 "profileGroup",
                                                 "lastLogin",
                                                 "levelFirstLifeLost",
                                                 "levelFirstAllLivesLost",
                                                 "levelFirstTotalDie"};

/// Only a server can keep these up to date. Stored, they would offer again what the player has taken since.
constexpr const char* OFFERS_OF_SERVER[] = {"chests", "specialOffer", "leaderboardQuest", "inviteInstallQuest",
                                            "availableFirstPayMoves"};

// "chests" is also an update field, so a reply can put it back into the record. That is why it is
// dropped both on loading and from the saved record.
void dropOffersOfServer(Value& user) {
    for (const char* const offer : OFFERS_OF_SERVER) {
        user.remove(offer);
    }
}

constexpr const char* LIVES_RESERVED = "livesReserved";
constexpr const char* LIFE_OF_INTERRUPTED_LEVEL = "interruptedLevelLife";
constexpr const char* UNLIMITED_UNTIL = "unlimitedLifeExpirationTime";
constexpr const char* UNLIMITED_GRANTED = "unlimitedLifeGrantedTime";
constexpr const char* UNLIMITED_NOTICED = "unlimitedLifeNoticedTime";  // see endOfUnlimitedLives()
constexpr const char* UNLIMITED_SEEN = "unlimitedLifeSeenTime";        // when they were last running
constexpr const char* UNLIMITED_ENDED = "unlimitedLifeEndedTime";      // the end of those that have run out

// A minute of tolerance keeps small clock corrections from counting. At a server time of
// 1,000,000, a stamp of 1,060,000 is not in the future, but 1,060,001 is.
bool isInTheFuture(const Value& timeMs) {
    constexpr double TOLERANCE_MS = 60'000;
    return timeMs.asDouble() > TimeUtil::instance().serverTimeMs() + TOLERANCE_MS;
}

bool hasLivesOfTheFuture(const Value& lives) {
    return lives[UNLIMITED_UNTIL].asDouble() > 0 && isInTheFuture(lives[UNLIMITED_GRANTED]);
}

}  // namespace

M3LocalUserModule& M3LocalUserModule::instance() {
    return context::AppContext::get<M3LocalUserModule>();
}

void M3LocalUserModule::setUser(Value user) {
    _user = std::move(user);
    _locationProcessor.loadFromResponse(_user);
    _user.remove("levels");
    dropOffersOfServer(_user);
}

std::span<const std::string_view> M3LocalUserModule::getUpdateFields() const {
    return M3_UPDATE_FIELDS;
}

void M3LocalUserModule::fromResponse(Value& updatedData) {
    // The stock has to be fetched before the loop, which may put the reply's boosters in its
    // place. With a stock of A 3 and B 2 and a reply of A 5, the merge below gives A 5 and B 2.
    Value stock = getBoosters();
    for (const std::string_view key : M3_UPDATE_FIELDS) {
        if (takeEntry(updatedData, key, _user)) {
            LocalUserProcessor::instance().userChanged();
        }
    }
    // This comes after the loop, so the removal wins over a "billingAction" in the same reply.
    if (updatedData.has("removeBillingAction")) {
        _user.remove("billingAction");
    }
    // A reply may name only some of the boosters, so its counts go into the stock and don't replace it.
    mergeEntries(getBoosters(), stock);
    _user.set("boosters", stock);

    if (updatedData.has("updates")) {
        LocalGameManager::getInstance().updateFromResponse(updatedData.edit("updates"));
    }
    _locationProcessor.updateFromResponse(updatedData);
}

/// The player has taken over the "updates" that came with the record. Read again, they would bring back old counts.
void M3LocalUserModule::updateSavedUser(Value& user) {
    user.remove("updates");
    dropOffersOfServer(user);  // which older versions have saved
}

void M3LocalUserModule::applyRewardsDrop(const RewardResults& rewardDrop) {
    for (const RewardResult& result : rewardDrop) {
        if (RewardManager::getInstance().getRewardItemType(result.itemName) == RewardItemType::M3User) {
            grant(result.itemName, result.quantity);
        }
    }
}

// Unlike applyRewardsDrop(), this doesn't check the item type; names that grant() doesn't know
// simply have no effect.
void M3LocalUserModule::moduleApplyRewards(std::span<const Reward> rewards) {
    for (const Reward& reward : rewards) {
        grant(reward.name, reward.count);
    }
}

// What the count means depends on the name: a number of boosters or lives, or seconds for
// "unlimitedLives". "restoreLife" ignores it.
void M3LocalUserModule::grant(std::string_view itemName, int count) {
    if (Reward::isBoosterByName(itemName)) {
        addBooster(itemName, count);
    } else if (itemName == "Life") {
        addLife(count);
    } else if (itemName == "restoreLife") {
        restoreLifes();
    } else if (itemName == "unlimitedLives") {
        addUnlimitedLives(count);
    }
}

void M3LocalUserModule::addCommonDataToEmulatedResponse(Value& response) {
    response.set("lives", getLives());
    response.set("boosters", getBoosters());
}

Value M3LocalUserModule::getBoosters() {
    return mapAt(_user, "boosters");
}

Value M3LocalUserModule::getLives() {
    return mapAt(_user, "lives");
}

Value M3LocalUserModule::getCounters() {
    return mapAt(_user, "counters");
}

// The map is passed by value but is a handle to the stored one, so the entry lands in the record.
// The record is marked even when the value is the same as before.
void M3LocalUserModule::change(Value map, std::string_view key, const Value& value) {
    map.set(key, value);
    LocalUserProcessor::instance().userChanged();
}

// Lives.

void M3LocalUserModule::removeLife() {
    // The reservation is a flag and not a sum: a second call before it is settled still costs one
    // life.
    change(getLives(), LIVES_RESERVED, 1);
}

bool M3LocalUserModule::hasReservedLife() const {
    return _user["lives"][LIVES_RESERVED].asInt() > 0;
}

void M3LocalUserModule::checkReservedLives(bool removeFromUser) {
    Value lives = getLives();
    if (!lives.has(LIVES_RESERVED)) {
        return;
    }
    if (removeFromUser && lives[LIVES_RESERVED].asInt() > 0) {
        // This must be read before the count drops. Going from 5 of 5 to 4 starts the wait now;
        // going from 3 of 5 to 2 keeps the stamp of the wait that is already running. At 0 lives
        // the count stays 0.
        const bool wasFull = lives["lives"].asInt() == lives["maxLives"].asInt();
        change(lives, "lives", std::max(lives["lives"].asInt(), 1) - 1);
        if (wasFull) {
            setLivesRestored(UserLocalTimestamp::NOW);
        }
    }
    // Clearing the flag makes a repeated call harmless, as no second life is taken for the same
    // level.
    change(lives, LIVES_RESERVED, 0);
}

void M3LocalUserModule::takeLifeOfInterruptedLevel() {
    const int livesBefore = getLives()["lives"].asInt();
    checkReservedLives(true);
    // The counts are compared because nothing is taken without a reservation or at 0 lives. Then
    // there must be no life to give back later.
    if (getLives()["lives"].asInt() < livesBefore) {
        change(getLives(), LIFE_OF_INTERRUPTED_LEVEL, 1);
    }
}

void M3LocalUserModule::returnLifeOfInterruptedLevel() {
    const Value lives = getLives();
    // A life isn't returned on top of full lives, for instance when time has refilled them to 5 of
    // 5 meanwhile. The note is dropped in either case, so it can't pay out twice.
    if (lives[LIFE_OF_INTERRUPTED_LEVEL].asInt() > 0 && lives["lives"].asInt() < lives["maxLives"].asInt()) {
        addLife(1);
    }
    forgetInterruptedLevel();
}

void M3LocalUserModule::forgetInterruptedLevel() {
    if (getLives().remove(LIFE_OF_INTERRUPTED_LEVEL)) {
        LocalUserProcessor::instance().userChanged();
    }
}

void M3LocalUserModule::addLife(int count) {
    Value lives = getLives();
    // Reaching the maximum, as with 4 of 5 plus 1, moves the stamp to now. Below it the stamp
    // stays, and with it the wait in progress.
    if (addToCount(lives, "lives", count) >= lives["maxLives"].asInt()) {
        setLivesRestored(UserLocalTimestamp::NOW);
    }
    LocalUserProcessor::instance().userChanged();
}

void M3LocalUserModule::restoreLifes() {
    change(getLives(), "lives", getLives()["maxLives"].asInt());
    setLivesRestored(UserLocalTimestamp::NOW);
}

void M3LocalUserModule::addRestoredLives(int restoredAmount, double timeMs) {
    Value lives = getLives();
    const int missing = toInt(lives["maxLives"].asDouble() - lives["lives"].asDouble());
    // With 3 of 5 lives and 4 restored, only 2 are added. With 7 of 5 the missing amount is -2,
    // and the outer bound turns it into 0, so that extra lives are not taken away.
    addToCount(lives, "lives", std::max(std::min(restoredAmount, missing), 0));
    setLivesRestored(timeMs);
}

void M3LocalUserModule::setLivesRestored(double timeMs) {
    change(getLives(), "livesRestored", UserLocalTimestamp::stamp(timeMs));
}

bool M3LocalUserModule::hasUnlimitedLives() const {
    return _user["lives"][UNLIMITED_UNTIL].asDouble() > TimeUtil::instance().serverTimeMs();
}

void M3LocalUserModule::addUnlimitedLives(int seconds) {
    Value lives = getLives();
    const double end = lives[UNLIMITED_UNTIL].asDouble();
    // The grant stamp is left alone here: stamped with the present, the grant would no longer look
    // like one of the future, and the lives would last until the distant end.
    if (hasLivesOfTheFuture(lives)) {
        setUnlimitedLifeExpirationTimer(end + seconds * 1000.0);
        return;
    }
    // With now at 1,000,000, adding 60 seconds to an end of 1,060,000 gives 1,120,000, while a
    // past end of 900,000 gives 1,060,000. The factor is a double because 30 days in milliseconds
    // exceed an int.
    setUnlimitedLifeExpirationTimer(std::max(end, TimeUtil::instance().serverTimeMs()) + seconds * 1000.0);
    change(lives, UNLIMITED_GRANTED, UserLocalTimestamp::stamp());
}

double M3LocalUserModule::endOfUnlimitedLives() {
    Value lives = getLives();
    const double end = lives[UNLIMITED_UNTIL].asDouble();
    const double now = TimeUtil::instance().serverTimeMs();
    if (now < end) {
        lives.set(UNLIMITED_SEEN, now);  // saved with the next change
    }
    if (!hasLivesOfTheFuture(lives)) {
        if (lives.remove(UNLIMITED_NOTICED)) {
            LocalUserProcessor::instance().userChanged();
        }
        return end;
    }
    // The first notice is kept across calls, or the end would move along with the clock and never
    // come. It is renewed only if it lies in the future itself, after the clock has gone back once
    // more.
    if (!lives.has(UNLIMITED_NOTICED) || isInTheFuture(lives[UNLIMITED_NOTICED])) {
        change(lives, UNLIMITED_NOTICED, UserLocalTimestamp::stamp());
    }
    // Granted at 10,000,000 until 13,600,000 and noticed at 1,000,000, they end at 4,600,000. The
    // stored end stays as it was.
    return lives[UNLIMITED_NOTICED].asDouble() + std::max(end - lives[UNLIMITED_GRANTED].asDouble(), 0.0);
}

void M3LocalUserModule::setUnlimitedLifeExpirationTimer(double timeMs) {
    change(getLives(), UNLIMITED_UNTIL, UserLocalTimestamp::stamp(timeMs));
}

void M3LocalUserModule::endUnlimitedLives() {
    Value lives = getLives();
    // An end that is still ahead by the present clock isn't noted, so those lives can't be
    // resumed. A call when the end is already 0 notes 0, which leaves nothing to resume.
    if (const double end = lives[UNLIMITED_UNTIL].asDouble(); end <= TimeUtil::instance().serverTimeMs()) {
        lives.set(UNLIMITED_ENDED, end);
    }
    setUnlimitedLifeExpirationTimer(0);
}

double M3LocalUserModule::resumeUnlimitedLives() {
    Value lives = getLives();
    const double end = lives[UNLIMITED_ENDED].asDouble();
    const double lastSeen = std::max(lives[UNLIMITED_SEEN].asDouble(), lives[UNLIMITED_GRANTED].asDouble());
    const double now = TimeUtil::instance().serverTimeMs();
    // Last seen at 3,000,000 with an end of 5,000,000, they resume at 3,500,000 but not at
    // 2,000,000, where they would gain time. Without a noted end, 0 is read and the second test
    // applies. The note survives a refusal, so a later call can still succeed.
    if (now < lastSeen || now >= end) {
        return 0;
    }
    lives.remove(UNLIMITED_ENDED);
    setUnlimitedLifeExpirationTimer(end);
    return end;
}

// Boosters.

void M3LocalUserModule::useBooster(std::string_view boosterName, int count) {
    Value stock = getBoosters();
    if (!stock.has(boosterName)) {
        Cc::log(fmt::format("Unknown booster {} used", boosterName));
        return;
    }
    // Using 3 of 2 gives -1, which is raised to 0.
    change(stock, boosterName, std::max(toInt(stock[boosterName].asDouble() - count), 0));
}

void M3LocalUserModule::addBooster(std::string_view boosterName, int count) {
    addToCount(getBoosters(), boosterName, count);
    LocalUserProcessor::instance().userChanged();
}

// The rest of the record.

void M3LocalUserModule::updateDailyBonus(int loginSeries, bool loginBonus, int64_t lastLogin) {
    change(getCounters(), "loginSeries", loginSeries);
    change(getCounters(), "loginBonus", loginBonus);
    change(_user, "lastLogin", lastLogin);
}

void M3LocalUserModule::updateDailyBonusCurrent(int current) {
    // Without a daily bonus in the record nothing is created, and the record isn't marked.
    if (_user["dailyBonus"].isMap()) {
        change(_user.edit("dailyBonus"), "current", current);
    }
}

void M3LocalUserModule::setLoseLifeInfo(int levelFirstLifeLost, int levelFirstAllLivesLost, int levelFirstTotalDie) {
    change(_user, "levelFirstLifeLost", levelFirstLifeLost);
    change(_user, "levelFirstAllLivesLost", levelFirstAllLivesLost);
    change(_user, "levelFirstTotalDie", levelFirstTotalDie);
}

void M3LocalUserModule::updateTutorialParams(const Value& params) {
    if (_user["tutorial"].isMap()) {
        change(_user.edit("tutorial"), "params", params);
    }
}

void M3LocalUserModule::clearAdminRewards() {
    if (_user.remove("adminRewards")) {
        LocalUserProcessor::instance().userChanged();
    }
}

}  // namespace game::player
