#include "player/analytics/Analytics.h"

#include "platform/base/Log.h"
#include "platform/context/AppContext.h"

namespace game::player {

Analytics& Analytics::getInstance() {
    return context::AppContext::get<Analytics>();
}

void Analytics::send(Tracker, std::string_view, const Value&) {
    notBuiltYet("the analytics trackers");
}

void Analytics::trackDesign(std::string_view event, double value) {
    send(Tracker::Design, event, Value::map({{"value", value}}));
}

void Analytics::trackError(std::string_view, std::string_view, std::string_view) {
    notBuiltYet("errors in the analytics");
}

void Analytics::buttonClickDialog(std::string_view) {
    notBuiltYet("interface events in the analytics");
}

void Analytics::postScore(int level, std::string_view type, int score) {
    Value params = Value::map({{"level", level}, {"character", type}});
    if (score > 0) {
        params.set("score", score);
    }
    send(Tracker::Firebase, "post_score", params);
}

void Analytics::earnCoins(std::string_view source, int count) {
    send(Tracker::Firebase, "earn_virtual_currency",
         Value::map({{"virtual_currency_name", "coins_" + std::string(source)}, {"value", count}}));
}

void Analytics::spendVirtualCurrency(const Value& itemName, std::string_view currency, int count) {
    send(Tracker::Firebase, "spend_virtual_currency",
         Value::map({{"item_name", itemName}, {"virtual_currency_name", currency}, {"value", count}}));
}

void Analytics::coinsSpentDetails(std::string_view, int) {
    notBuiltYet("spent coins in the session's analytics");
}

Analytics::PurchaseContext Analytics::beginPurchase(std::string_view, float, int) {
    notBuiltYet("the goal, level and attempt of a purchase, from the level analytics");
    return {};
}

void Analytics::trackPurchase(std::string_view, float, std::string_view) {
    notBuiltYet("purchases in the analytics");
}

void Analytics::cancelPayment(std::string_view itemName, float price, int lastLevel) {
    send(Tracker::Firebase, "cancel_payment",
         Value::map({{"item_name", itemName}, {"item_cost", price}, {"level", lastLevel}}));
}

void Analytics::eventVideoAD(int lastLevel) {
    send(Tracker::Firebase, "videoads_view", Value::map({{"level", lastLevel}}));
}

}  // namespace game::player
