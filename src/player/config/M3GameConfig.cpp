/*
 * Fills the match-3 settings from the configuration. A table pairs each plain number with its key,
 * and one loop in parse() writes them; texts, offers, rewards and lists follow one by one. The
 * level cycle and the locations come last, and the locations go to the shared LocationManager
 * instead of a field.
 */
#include "player/config/M3GameConfig.h"

#include "platform/context/AppContext.h"
#include "player/checkedEntries.h"

namespace game::player {

namespace {

// Joins a key to a pointer to the member that it fills, so a new number needs a field and one row
// in the table.
struct M3ConfigNumber {
    const char* key;
    int M3GameConfig::* field;
    // Matches the initial value of the field in the header: 1 for prefailLotShowLimit, 0 for the
    // other rows. Keep the two in step.
    int whenMissing = 0;
};

constexpr M3ConfigNumber M3_CONFIG_NUMBERS[] = {
    {"restoreDelaySec", &M3GameConfig::restoreDelaySec},
    {"lifeCost", &M3GameConfig::lifeCost},
    {"maxIncreaseLives", &M3GameConfig::maxIncreaseLives},
    {"bonusMoves", &M3GameConfig::bonusMoves},
    {"mailSendLimit", &M3GameConfig::mailSendLimit},
    {"mailReceiveLimit", &M3GameConfig::mailReceiveLimit},
    {"livesRequestLimit", &M3GameConfig::livesRequestLimit},
    {"lotteryFastDelay", &M3GameConfig::lotteryFastDelay},
    {"lotteryDailyDelay", &M3GameConfig::lotteryDailyDelay},
    {"bonusAskedMoves", &M3GameConfig::bonusAskedMoves},
    {"firebaseBonusMoves", &M3GameConfig::firebaseBonusMoves},
    {"movesActionCoinCondition", &M3GameConfig::movesActionCoinCondition},
    {"movesActionCoinAdd", &M3GameConfig::movesActionCoinAdd},
    {"movesActionMinPrice", &M3GameConfig::movesActionMinPrice},
    {"firstLevelsWithUnlimitedLife", &M3GameConfig::firstLevelsWithUnlimitedLife},
    {"availableActionMinCoins", &M3GameConfig::availableActionMinCoins},
    {"firstPaymentMinCoins", &M3GameConfig::firstPaymentMinCoins},
    {"easesFreezingCount", &M3GameConfig::easesFreezingCount},
    {"prefailLotShowLimit", &M3GameConfig::prefailLotShowLimit, 1},
    {"daysBeforeVideoAds", &M3GameConfig::secondsBeforeVideoAds},
    {"videoLifeShowTimesPerSession", &M3GameConfig::videoLifeShowTimesPerSession},
};

}  // namespace

const M3GameConfig& M3GameConfig::instance() {
    return context::AppContext::get<M3GameConfig>();
}

void M3GameConfig::parse(const Value& data) {
    for (const auto& [key, field, whenMissing] : M3_CONFIG_NUMBERS) {
        // Each parse writes each number again, so a key that has disappeared puts its field back
        // to the default instead of keeping the earlier value.
        this->*field = intEntry(data, key, whenMissing);
    }
    movesActionName = data["movesActionName"].asString();
    storyTexts = ScenarioProcessor(listEntry(data, "storyTexts"));
    cookBook = CookBookConfig(listEntry(data, "cookbook"));
    tutorialConfig.parse(listEntry(data, "tutorialConfig"));
    videoCoinsOfferConfig = VideoCoinsOfferConfig(data["AdsVideoBlockOfferConfig"]);
    videoStartBoosterOfferConfig = VideoStartBoosterOfferConfig(data["AdsVideoStartBoosterOfferConfig"]);
    rewardsForUser = parseRewards(listEntry(data, "userPrototype")[0]["boosters"]);
    defaultLevelReward = rewardEntry(data, "defaultRewardLevel");

    // The cycle has to be parsed before the locations, which are built with it. Each has its own
    // parseEntry(), so a malformed cycle does not keep the locations from being read.
    parseEntry("levelCycle", [&] { levelCycleConfig.parse(mapEntry(data, "levelCycle")); });
    parseEntry("locations", [&] {
        match3::LocationManager::getInstance().parseLocations(listEntry(data, "locations").items(), levelCycleConfig);
    });
}

}  // namespace game::player
