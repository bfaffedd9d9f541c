#pragma once

#include <string_view>

#include "platform/events/EventDispatcher.h"
#include "player/billing/BillingCallbacks.h"
#include "player/events/UserGameEvent.h"

namespace game::player {

class BillingTransactionBase;

/// The piggy bank: a live event whose first counter fills with coins from first wins, and a shop item that buys them
/// all. The amounts are parameters of the event's definition. Dispatches CHANGE when the event's record changes.
class PiggyBankEventController : public events::EventDispatcher {
public:
    static constexpr const char* EVENT_NAME = "e_piggy_bank";
    static constexpr const char* ITEM_NAME = "piggy_bank";
    static constexpr const char* CHANGE = "change";

    static PiggyBankEventController& getInstance();

    void construct() override;

    /// Null where the configuration or the player has none.
    Ref<BillingItem> getBillingItem() const;
    Ref<UserGameEvent> getEvent() const;

    bool isActive() const;
    /// Whether the player sees the bank. Only the store can open it, so without a connection it stays out of sight; it
    /// keeps its coins then, and first wins go on filling it.
    bool isShown() const;
    int getTimeLeft() const;

    int getLevelCoins() const { return getParam("levelCoins", 400); }
    int getHardLevelCoins() const { return getParam("hardLevelCoins", 800); }
    int getSuperHardLevelCoins() const { return getParam("superHardLevelCoins", 1200); }
    int getMinCount() const { return getParam("minCoins", 30); }
    int getMaxCount() const { return getParam("maxCoins", 60); }

    int getCurCount() const;
    bool isFull() const { return getCurCount() >= getMaxCount(); }
    bool hasMinimumToBy() const { return getCurCount() >= getMinCount(); }

    /// To be called before the win is recorded. True for a first win while the bank is active, even when it is full.
    bool tryEarCoinsOnLevelEnd(int level, int levelDifficulty);
    int lastEarnedCoins() const { return _lastEarnedCoins; }

    /// The bank offers itself once a day, and once each when it reaches the minimum and when it becomes full.
    bool isNeedShowBuyDialog() const;
    /// Notes that it has been offered.
    void resetShowDialogStatus();

    /// Does nothing unless the bank is active and holds the minimum, or while a purchase of it runs.
    void buy();
    /// Starts the event anew, with so many coins in the bank.
    void resetEvent(int coins = 0);

private:
    void onEventsLoaded(events::Event& event);
    void onEvent(events::Event& event);
    void onOrderCredited(events::Event& event);
    void onSuccesBuy(const BillingApiSuccessData& data);
    void onFailBuy(std::string_view reason);
    void resetLastFlags();
    int getParam(std::string_view name, int fallback) const;

    Weak<BillingTransactionBase> _transaction;
    int _lastEarnedCoins = 0;
    bool _lastCheckWasFull = false;
    bool _lastCheckHasMin = false;
};

}  // namespace game::player
