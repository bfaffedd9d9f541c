/*
 * Rebuilds the market's sell orders and explains their prices and XP in the console. For each
 * order the balance is asked for a result and given a map to fill with its steps; explainPrice and
 * explainXp then redo the arithmetic from those steps and write it out as formulas. The balance's
 * own result heads each text and the recomputed one ends it, so a difference between the two shows
 * in the log. Handlers that touch the orders first check that the market and its data exist.
 */
#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "devtools/commandTables.h"
#include "farm/model/market/MarketGameBalance.h"
#include "farm/model/market/MarketManager.h"
#include "farm/model/user/FarmUser.h"
#include "platform/util/Cc.h"

namespace game::devtools {

using farm::MarketManager;

namespace {

// The flag is true unless the first word is exactly `0` or `false`, so a bare command passes true,
// and so does `False`. Without a market or its data nothing happens.
void regenerateOrders(const Arguments& arguments) {
    if (const Ref<MarketManager> market = MarketManager::instance(); market && market->marketDo()) {
        market->debugReGenerateSellLots(arguments.word(1) != "0" && arguments.word(1) != "false");
    }
}

void printMultiplier(const Arguments& arguments) {
    const farm::MarketGameBalance& balance = MarketManager::marketBalance();
    const int level = arguments.integer(2);
    if (arguments.word(1) == "xp") {
        Cc::log(fmt::format("expFactor({}) = {}", level,
                            balance.getSellResourceExpData().calculatePriceMultiplierFloat(level)));
    } else if (arguments.word(1) == "price") {
        Cc::log(fmt::format("moneyFactor({}) = {}", level,
                            balance.getSellResourceFarmMoneyData().calculatePriceMultiplierFloat(level)));
    } else {
        Cc::warn("SYNTAX: ");
        Cc::warn("> marketmultiplier  xp|price  FARMLEVEL");
        Cc::warn("e.g. > marketmultiplier xp 12     // will show multiplier for xp for farmLevel 12");
        Cc::warn("e.g. > marketmultiplier price 30  // will show multiplier for price for farmLevel 30");
    }
}

// Narrows to float, the type in which the explanation is calculated; std::max(1.0F, ...) below
// needs both of its arguments to be float.
float floatOf(const Value& value) {
    return static_cast<float>(value.asDouble());
}

/// The lines that add up an order's resources, and their sum. `unit` is "price" or "xp".
std::pair<std::string, float> explainResources(const Value& steps, std::string_view unit) {
    std::string text = "  ~~~~~~~~~~~~~~~~~~~~~~~~ \n";
    std::vector<float> products;
    float sum = 0;
    for (const Value& resource : steps["resources"].items()) {
        // Each product loses its fraction before it is added. Two resources of 3 x 1.5 give 4 + 4
        // = 8, not 9, so truncating the sum instead would change the result.
        products.push_back(std::trunc(floatOf(resource["count"]) * floatOf(resource[unit])));
        sum += products.back();
        text += fmt::format("    {}.  {} : {} x {} = {}\n", products.size(), resource["name"].toText(),
                            resource["count"].toText(), floatOf(resource[unit]), products.back());
    }
    return {text + fmt::format("     .  TOTAL : {} = {}\n", fmt::join(products, " + "), sum), sum};
}

/// The line with the points of the multiplier table that enclose the farm level.
std::string explainRange(const Value& steps, std::string_view factor) {
    const ValueList& points = steps["multiplierRange"].items();
    std::vector<std::string> texts;
    for (const Value& point : points) {
        // The last point is recognised by its address, so the loop has to go by reference. Points
        // 10 and 20 with multipliers 1.5 and 2 read `farmLevel > 10, moneyFactor 1.5   ..
        // farmLevel <= 20, moneyFactor 2`; a single point gets `<=`.
        texts.push_back(fmt::format("farmLevel {} {}, {} {}", &point == &points.back() ? "<=" : ">",
                                    floatOf(point["rangeTo"]), factor, floatOf(point["multiplier"])));
    }
    return fmt::format("    \\\\  {}\n", fmt::join(texts, "   ..   "));
}

// Recomputes the price as the sum times both sell factors and the level's multiplier, rounded up
// and at least 1. A sum of 8 with factors 0.5 and 1 and a multiplier of 1.3 gives 5.2, so the
// price is 6; a sum of 0 still gives 1.
std::string explainPrice(const farm::MarketPackConfigDO& order, int level) {
    const farm::MarketGameBalance& balance = MarketManager::marketBalance();
    Value explanation = Value::map();
    // This call has to come before the reads below, as it fills the map they take their steps
    // from.
    const int price = balance.getResourcesSellPackPrice(order, level, &explanation);
    const Value& steps = explanation["price"];
    const auto [resources, sum] = explainResources(steps, "price");
    const float multiplier = floatOf(steps["multiplier"]);
    const float factor = balance.getSellResourceFactor();
    const float moneyFactor = balance.getSellResourceFactorToFarmermoney();
    const float product = moneyFactor * factor * sum * multiplier;
    return fmt::format(
        "  price = {0} : \n{1}"
        "  Price Multiplier (PM) = Multiplier(FarmLevel) = Multiplier({2}) = {3}\n{4}"
        "  PRICE = MAX(1; CEIL( {5} * SRF * SRF_FM * PM ))\n"
        "        = MAX(1; CEIL( {5} * {6} * {7} * {3} )) \n"
        "        = MAX(1; CEIL( {8} )) \n"
        "        = {9}\n\n",
        price, resources, level, multiplier, explainRange(steps, "moneyFactor"), sum, factor, moneyFactor, product,
        std::max(1.0F, std::ceil(product)));
}

// Works like explainPrice, but the sell factors play no part and the result is rounded down after
// the minimum of 1 is applied: 5.8 gives 5, and 0.4 is first raised to 1.
std::string explainXp(const farm::MarketPackConfigDO& order, int level) {
    Value explanation = Value::map();
    const int xp = MarketManager::marketBalance().getResourcesSellPackXP(order, level, &explanation);
    const Value& steps = explanation["xp"];
    const auto [resources, sum] = explainResources(steps, "xp");
    const float multiplier = floatOf(steps["multiplier"]);
    return fmt::format(
        "  xp    = {0}\n{1}"
        "  XP Multiplier (XM) = Multiplier(FarmLevel) = Multiplier({2}) = {3}\n{4}"
        "  XP = FLOOR( MAX(1; {5} * XM ))\n"
        "     = FLOOR( MAX(1; {5} * {3} )) \n"
        "     = FLOOR( MAX(1; {6} )) \n"
        "     = {7}\n",
        xp, resources, level, multiplier, explainRange(steps, "expFactor"), sum, sum * multiplier,
        std::floor(std::max(1.0F, sum * multiplier)));
}

void explainMarket(const Arguments&) {
    const farm::MarketGameBalance& balance = MarketManager::marketBalance();
    const int level = farm::FarmUser::instance().level();
    Cc::log("~~~~~~~~~~~~~~~~~ Market Explain: ~~~~~~~~~~~~~~~~~~");
    Cc::log(fmt::format("farmLevel (FL)                           = {}\n", level));
    Cc::log(fmt::format("sellResourceFactor (SRF)                 = {}\n", balance.getSellResourceFactor()));
    Cc::log(
        fmt::format("sellResourceFactorToFarmermoney (SRF_FM) = {}\n", balance.getSellResourceFactorToFarmermoney()));
    const Ref<MarketManager> market = MarketManager::instance();
    // The level and the factors above are printed even without a market; the orders need its data.
    if (!market || !market->marketDo()) {
        return;
    }
    int number = 0;
    for (const auto& order : market->marketDo()->sellLotsArray) {
        // An empty slot is printed as such and still takes a number, so the numbers match the
        // positions in the array, counted from 1.
        Cc::log(fmt::format("SELL PACK #{}: {}", ++number,
                            order ? "\n" + explainPrice(*order, level) + explainXp(*order, level) : " (empty)"));
    }
}

}  // namespace

Commands marketCommands() {
    return {
        {"marketgensell", "[0|false]", regenerateOrders},
        {"marketexplain", "", explainMarket},
        {"marketmultiplier", "[xp|price] [#level]", printMultiplier},
        {"marketStatus mtstat", "", doNothing},
    };
}

}  // namespace game::devtools
