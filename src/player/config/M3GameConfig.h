#pragma once

#include <string>

#include "match3/levels/LocationManager.h"
#include "player/billing/VideoOfferConfigs.h"
#include "player/config/CookBookConfig.h"
#include "player/config/IGameConfigModule.h"
#include "player/config/ScenarioProcessor.h"
#include "player/rewards/Reward.h"
#include "player/rewards/RewardData.h"
#include "player/tutorial/TutorialConfig.h"

namespace game::player {

/// The match-3 module of the game configuration. Only parse() writes the fields; each number has the name of its key.
/// Parsing also rebuilds the table of locations in the LocationManager.
class M3GameConfig : public Object, public IGameConfigModule {
public:
    static const M3GameConfig& instance();

    void parse(const Value& data) override;

    // Lives.

    /// Seconds to restore one life; none are restored when it is 0.
    int restoreDelaySec = 0;
    /// Starting a level costs no life until the player is past this level.
    int firstLevelsWithUnlimitedLife = 0;
    int videoLifeShowTimesPerSession = 0;
    /// Every so many openings of the lives and retry dialogs offer a video.
    int prefailLotShowLimit = 1;

    // Levels.

    /// The moves that the boosters of these names add.
    int bonusMoves = 0;
    int bonusAskedMoves = 0;
    /// The moves that the churn bonus adds.
    int firebaseBonusMoves = 0;
    /// Number of lost attempts that freeze a level's easing.
    int easesFreezingCount = 0;
    /// Given for new stars, by the level's difficulty.
    RewardData defaultLevelReward;
    match3::M3LevelCycleConfig levelCycleConfig;

    // Offers.

    /// The offer of extra moves to a player who is short of coins: its shop item, coin threshold, price step and lowest
    /// price.
    std::string movesActionName;
    int movesActionCoinCondition = 0;
    int movesActionCoinAdd = 0;
    int movesActionMinPrice = 0;
    /// The coin limit by which the map decides whether to offer a sale.
    int availableActionMinCoins = 0;
    VideoCoinsOfferConfig videoCoinsOfferConfig;
    VideoStartBoosterOfferConfig videoStartBoosterOfferConfig;

    // Content.

    /// The boosters that a new player is shown to own.
    Rewards rewardsForUser;
    TutorialConfig tutorialConfig;
    CookBookConfig cookBook;
    ScenarioProcessor storyTexts;

    // The server's own limits, which no rule of the game reads.

    int lifeCost = 0;
    int maxIncreaseLives = 0;
    int mailSendLimit = 0;
    int mailReceiveLimit = 0;
    int livesRequestLimit = 0;
    int lotteryFastDelay = 0;
    int lotteryDailyDelay = 0;
    int firstPaymentMinCoins = 0;
    int secondsBeforeVideoAds = 0;  ///< "daysBeforeVideoAds", unconverted
};

}  // namespace game::player
