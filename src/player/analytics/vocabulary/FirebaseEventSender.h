#pragma once

#include <string_view>

#include "player/rewards/Reward.h"

namespace game::player {

class BillingItem;

/// Composes the game's events for Firebase. "Last level" is the level that the player has to win next.
struct FirebaseEventSender {
    FirebaseEventSender() = delete;

    // Once per installation.

    static void tutorialBegin();
    static void tutorialComplete();
    static void tutorialSkip();
    static void firstLose(int level);
    static void firstDie(int level);

    // Once per run, with the last level.

    static void shopClick();
    static void promoClick();
    static void gamechangeClick();

    // Earning and spending.

    static void earnCoins(std::string_view source, int count);
    /// earnCoins() for each reward of coins.
    static void trackRewards(std::string_view source, const Rewards& rewards);
    /// The item's name is null when nothing was gained.
    static void spendVirtualCurrency(const Value& itemName, std::string_view currency, int count);
    static void boosterUsed(int level, std::string_view booster);
    /// Sends nothing for null.
    static void livesBought(const BillingItem* item);
    static void cancelPayment(const BillingItem& item);
    /// The server has confirmed a video that was watched to its end.
    static void eventVideoAD();

    // Progress.

    /// A wall post; the type names its source. A score of 0 is left out.
    static void postScore(int level, std::string_view type, int score = 0);
    static void openBonusLocation(int itemId);
    static void bonusLocationReward(int id);
    static void leaderboardReward(int place);
    static void mailboxReward(int id);
    /// The type is the action type of the seasonal event.
    static void eventStart(std::string_view type);
    static void eventComplete(std::string_view type);
    /// The farm's level.
    static void levelUp(int level);
};

}  // namespace game::player
