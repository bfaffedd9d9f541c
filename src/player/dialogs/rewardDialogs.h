// The dialogs that hand out or offer boosters and rewards.
#pragma once

#include <string>

#include "shell/dialogs/DialogWindowParams.h"

namespace game::player {

class BillingAction;
class RewardEvent;
struct DailyBonusData;
struct LeaderBoardTaskData;

class BoosterBuyWindowParams : public Object {
public:
    explicit BoosterBuyWindowParams(std::string booster) : boosterName(std::move(booster)) {}

    std::string boosterName;
};
inline constexpr shell::DialogKey<BoosterBuyWindowParams> BOOSTER_SHOP_DIALOG{"BoosterShopTemplate"};

/// Lists the farm's perks that can be used in a level.
inline constexpr shell::DialogKey<> USE_PERK_DIALOG{"PopupUsePerk"};

class BoosterUnlockWindowParams : public Object {
public:
    BoosterUnlockWindowParams(std::string booster, int given) : boosterName(std::move(booster)), count(given) {}

    std::string boosterName;
    int count;
};
inline constexpr shell::DialogKey<BoosterUnlockWindowParams> BOOSTERS_UNLOCK_DIALOG{"BoostersUnlockTemplate"};

class DailyBonusWindowParams : public Object {
public:
    explicit DailyBonusWindowParams(Ref<DailyBonusData> track) : dailyBonus(std::move(track)) {}

    Ref<DailyBonusData> dailyBonus;
};
inline constexpr shell::DialogKey<DailyBonusWindowParams> DAILY_BONUS_DIALOG{"DailyBonusTemplate"};

/// A chest of the event on the map.
class EventWindowParams : public shell::DialogWindowParams {
public:
    Ref<RewardEvent> reward;
    bool isLast = false;
};
inline constexpr shell::DialogKey<EventWindowParams> EVENT_DIALOG{"EventTemplate"};

/// The player's current sale, with a season and without one. BillingAction::windowName() chooses.
inline constexpr shell::DialogKey<> WINTER_SALE_DIALOG{"WinterSaleTemplate"};
inline constexpr shell::DialogKey<> SPECIAL_OFFER_DIALOG{"SpecialOfferTemplate"};

class WelcomeBackWindowParams : public shell::DialogWindowParams {
public:
    Ref<BillingAction> action;
    bool isLast = false;
};
inline constexpr shell::DialogKey<WelcomeBackWindowParams> WELCOME_BACK_DIALOG{"WelcomeBackTemplate"};

class LeaderboardRewardDialogParams : public Object {
public:
    Ref<LeaderBoardTaskData> data;
    /// Whether the reward is handed out, or only announced.
    bool reward = false;
    /// Whether it is about the friends' top, or the world's.
    bool friends = false;
};
inline constexpr shell::DialogKey<LeaderboardRewardDialogParams> LEADERBOARD_REWARD_DIALOG{"LEADERBOARD_REWARD_DIALOG"};

/// The network's promotion for new payers, shown in front of the dialog that the player has asked for.
class NewPayerPromotionWindowParams : public Object {
public:
    std::string openWindowName;
    Ref<Object> windowParams;
    Delegate<void()> onCancel;
    Delegate<void()> onConfirm;
};
inline constexpr shell::DialogKey<NewPayerPromotionWindowParams> SALE_FREE_DIALOG{"SaleFreeTemplate"};

class TimeOfferWindowParams : public Object {
public:
    Delegate<void()> onSuccess;
    Delegate<void()> onCancel;
};

}  // namespace game::player
