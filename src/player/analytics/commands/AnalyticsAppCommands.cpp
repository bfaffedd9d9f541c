/*
 * Reports the application's own events: the loaded scenario, the map's frame rate and the outcome
 * of purchases. What is being bought isn't in the billing events but in the singletons
 * CategoryPayments and CategoryBooster, which must be filled before the event arrives. A store's
 * answer, whether success, failure or cancellation, is reported from them first and then clears
 * them through forgetPurchase().
 */
#include "player/analytics/commands/AnalyticsAppCommands.h"

#include <fmt/format.h>

#include "platform/engine/Engine.h"
#include "platform/engine/Screen.h"
#include "platform/util/Cc.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/vocabulary/CategoryBooster.h"
#include "player/analytics/vocabulary/CategoryPayments.h"
#include "player/analytics/vocabulary/CategoryProgression.h"
#include "shell/FPSCounter.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

namespace {

// Must come last in a handler, because the reports read the item, cost and booster that this
// clears. Both singletons are reset together so that neither describes a purchase the other has
// dropped.
void forgetPurchase() {
    CategoryPayments::getInstance().resetItemPurchase();
    CategoryBooster::getInstance().buyBoosterClear();
}

// The goods count as a "Source" because the player receives them; `currency` says what they were
// paid with.
void trackBoughtGoods(std::string_view currency) {
    const CategoryPayments& payments = CategoryPayments::getInstance();
    Analytics::trackResource("Source", currency, payments.itemType, payments.item, payments.count,
                             payments.getDesignBuyArea());
}

}  // namespace

const ClassInfo& AnalyticsAppCommands::info() {
    // _event is null until the context fills it in, so mapFps() depends on its being listed here.
    static const ClassInfo info = ClassInfo::of<AnalyticsAppCommands, Object>("player.analytics.AnalyticsAppCommands")
                                      .inject(&AnalyticsAppCommands::_event);
    return info;
}

void AnalyticsAppCommands::scenarioLoaded() {
    Analytics::trackUser();
    const engine::Screen& screen = engine::Engine::current().screen();
    // The size is part of the event's name, as in "Screen:Size:1080x1920", and the value 1 merely
    // counts the occurrence.
    Analytics::trackDesign(fmt::format("Screen:Size:{}x{}", screen.width(), screen.height()), 1);
}

void AnalyticsAppCommands::mapFps() {
    // The event carries a level number, which is turned into the area of that level's location.
    Analytics::trackDesign("FPS_AVG:Map", shell::FPSCounter::getInstance().avgFps(),
                           CategoryProgression::areaLocationByLevel(_event->data().asInt()));
}

void AnalyticsAppCommands::billingConfirm() {
    CategoryPayments& payments = CategoryPayments::getInstance();
    const bool hasPaidBefore = shell::ApplicationConfig::getInstance().isPayedUser();
    Cc::log("billing:success", payments.cost, hasPaidBefore, payments.payedUser);
    payments.sendBuyBoosterEvent("Purchases:Goods:Success", false);
    if (const CategoryBooster& booster = CategoryBooster::getInstance(); !booster.isLife) {
        Analytics::trackDesign(booster.buyBoosterEvent(), 1, booster.area);
    }
    // Without a cost there is no money to report, but the goods and booster events above have
    // still gone out.
    if (payments.cost > 0) {
        const std::string area = payments.getDesignBuyArea();
        // The configuration knows of earlier payments, and payedUser remembers one made since. For
        // a new payer the first confirmation finds both false and reports; the second finds
        // payedUser set and doesn't. For a player who has paid before, the exchange isn't reached.
        if (!hasPaidBefore && !std::exchange(payments.payedUser, true)) {
            Analytics::trackDesign("Purchases:FirstPayment", payments.cost, area);
        }
        // The cost is converted to currency here, while the first-payment event above carries it
        // unconverted.
        Analytics::trackDesign(payments.getDesignBuyEvent(), CategoryPayments::votesToCurrency(payments.cost), area);
        trackBoughtGoods("Real");
    }
    forgetPurchase();
}

void AnalyticsAppCommands::billingFail() {
    CategoryPayments::getInstance().sendBuyBoosterEvent("Purchases:Goods:Fail", false);
    forgetPurchase();
}

void AnalyticsAppCommands::billingCancel() {
    CategoryPayments::getInstance().sendBuyBoosterEvent("Purchases:Goods:Cancel", false);
    forgetPurchase();
}

void AnalyticsAppCommands::billingServer() {
    CategoryPayments& payments = CategoryPayments::getInstance();
    // Done before the event and the area are composed from the same object.
    payments.updateLevel();
    Analytics::trackDesign(payments.getDesignBuyVirtualEvent(), payments.cost, payments.getDesignBuyArea());
    trackBoughtGoods("Virtual");
}

}  // namespace game::player
