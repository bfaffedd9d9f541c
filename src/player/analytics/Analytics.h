#pragma once

#include <string_view>

#include "platform/base/Value.h"

namespace game::player {

/// Reports what the player does to the trackers. It takes plain values, so it depends on nothing that it reports on.
class Analytics : public Object {
public:
    enum class Tracker { Own, Firebase, Design, All };

    /// Where the player stands when a purchase begins.
    struct PurchaseContext {
        double goal = 0;  ///< progress towards the goals of the current level
        int level = 0;
        int attempt = 0;
    };

    static Analytics& getInstance();

    /// An event of the game's own tracker.
    void trackEvent(std::string_view event, const Value& params) { send(Tracker::Own, event, params); }
    void trackDesign(std::string_view event, double value);
    void trackError(std::string_view text, std::string_view severity, std::string_view area);
    void buttonClickDialog(std::string_view button);
    void postScore(int level, std::string_view type, int score);

    // The economy.

    void earnCoins(std::string_view source, int count);
    /// The item's name is null when nothing was gained.
    void spendVirtualCurrency(const Value& itemName, std::string_view currency, int count);
    void coinsSpentDetails(std::string_view itemName, int price);
    /// Notes the item for the reports of its payment.
    PurchaseContext beginPurchase(std::string_view itemName, float price, int count);
    void trackPurchase(std::string_view itemName, float price, std::string_view currency);
    void cancelPayment(std::string_view itemName, float price, int lastLevel);
    void eventVideoAD(int lastLevel);

protected:
    /// Tests override it to record the events.
    virtual void send(Tracker tracker, std::string_view event, const Value& params);
};

}  // namespace game::player
