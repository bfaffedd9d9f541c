#include "tools/standInServer/offers.h"

#include <algorithm>
#include <array>

#include "match3/levels/LocationManager.h"
#include "platform/util/Md5Extension.h"
#include "player/M3Repository.h"
#include "player/billing/creditPurchase.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tools/standInServer/seasons.h"

namespace game::stand_in {

using namespace player;

namespace {

constexpr int64_t DAY = TimeUtil::SECONDS_IN_DAY;
constexpr int FIRST_LEVEL_WITH_OFFERS = 10;

int64_t now() {
    return TimeUtil::instance().wholeServerSeconds();
}

/// What the server remembers of the player's offers, by keys of its own.
Value notes() {
    const Value saved = M3Repository::getInstance().localDataUtil().getSavedResponse("offers");
    return saved.isMap() ? saved.clone() : Value::map();
}

void note(std::string_view key, const Value& value) {
    Value changed = notes();
    changed.set(key, value);
    M3Repository::getInstance().localDataUtil().updateSavedResponse("offers", changed);
}

// Payments and claims are listed in the record that holds what they brought. When an upload replaces a record whose
// reply was lost, both go, and a present can be claimed again.

constexpr std::string_view CLAIM = "claim of ";

ValueList claimsAndPayments() {
    return LocalUserProcessor::instance().getUser()[CREDITED_PAYMENTS_KEY].items();
}

int countPayments() {
    return static_cast<int>(std::ranges::count_if(
        claimsAndPayments(), [](const Value& entry) { return !entry.asString().starts_with(CLAIM); }));
}

/// The same item can be offered again later, by another action.
std::string claimOf(std::string_view item, int actionId) {
    return std::string(CLAIM) + std::string(item) + " by " + std::to_string(actionId);
}

bool isClaimed(std::string_view item, int actionId) {
    return std::ranges::count(claimsAndPayments(), Value(claimOf(item, actionId))) > 0;
}

Value makeAction(std::string_view type, std::string_view item, int64_t begin, int64_t end) {
    return Value::map(
        {{"actionId", static_cast<int>(begin / DAY)}, {"actionType", type}, {"itemId", item}, {"expires", end * 1000}});
}

// Presents for coming back.

constexpr const char* RETURN = "return";

Value presentForReturn() {
    Value present = notes().edit(RETURN);
    const bool isOffered = present.isMap() && present["expires"].asInt64() > now() * 1000 &&
                           !isClaimed(present["itemId"].asString(), present["actionId"].asInt());
    return isOffered ? Value::list({present}) : Value::list();
}

// Sales.

Value saleOfTheDay() {
    constexpr int64_t LONG_WITHOUT_PAYMENT = 30 * DAY;
    constexpr int64_t WELCOME_DAYS = 3;
    constexpr const char* PACK = "sale_pack";
    constexpr const char* FIRST_PACK = "new_payer_promotion";
    const bool hasPaid = countPayments() > 0;
    if (const std::optional<Season> season = findSeason(now())) {
        return makeAction(season->name, PACK, season->begin, season->end);
    }
    if (const int64_t begin = notes()["firstSale"].asInt64(); !hasPaid && now() < begin + WELCOME_DAYS * DAY) {
        return makeAction("FirstPayment", FIRST_PACK, begin, begin + WELCOME_DAYS * DAY);
    }
    const Week week(now());
    const int64_t friday = week.end - 3 * DAY;
    if (now() < friday) {
        return {};
    }
    const bool isLongAgo = notes()["lastPayment"].asInt64() < now() - LONG_WITHOUT_PAYMENT;
    return hasPaid ? makeAction(isLongAgo ? "LongtimeNoPayment" : "Universal", PACK, friday, week.end)
                   : makeAction("FirstPayment", FIRST_PACK, friday, week.end);
}

/// Null between sales, once the player has bought the pack, and while there is a present.
Value currentSale() {
    if (M3User::instance().findLastLevel() < FIRST_LEVEL_WITH_OFFERS || presentForReturn().size() > 0) {
        return {};
    }
    if (!notes().has("firstSale")) {
        note("firstSale", now());
    }
    Value sale = saleOfTheDay();
    return sale["actionId"] == notes()["boughtSale"] ? Value() : sale;
}

// Payer types.

/// 0 for a player who keeps the type that the device has noted.
int payerType() {
    constexpr int PAYER = 211;
    constexpr int WHALE = 221;
    constexpr int PAYMENTS_OF_A_WHALE = 10;
    if (const int payments = countPayments(); payments > 0) {
        return payments >= PAYMENTS_OF_A_WHALE ? WHALE : PAYER;
    }
    // Active players without a payment can ask friends for moves.
    constexpr int ACTIVE = 41;
    constexpr int VERY_ACTIVE = 42;
    constexpr int FIRST_ACTIVE_LEVEL = 15;
    constexpr int FIRST_VERY_ACTIVE_LEVEL = 40;
    const bool hasFriends = M3Repository::getInstance().localDataUtil().getSavedResponse("social").isMap();
    if (!hasFriends || M3User::instance().findLastLevel() < FIRST_ACTIVE_LEVEL) {
        return 0;
    }
    return M3User::instance().findLastLevel() < FIRST_VERY_ACTIVE_LEVEL ? ACTIVE : VERY_ACTIVE;
}

// Chests.

constexpr const char* CHESTS = "chests";
constexpr std::string_view CHEST_ITEM = "event_chest_";

std::string chestTypeOfTheDay() {
    constexpr std::array WITH_CHESTS{"StValentinesDay", "Easter", "Halloween", "ThanksgivingDay", "Christmas"};
    const std::optional<Season> season = findSeason(now());
    return std::string(season && std::ranges::count(WITH_CHESTS, season->name) > 0 ? season->name : "Regular") +
           "Chest";
}

int64_t endOfChests(const Value& event) {
    return event["begin"].asInt64() + 3 * DAY;
}

int actionIdOfChests(const Value& event) {
    return static_cast<int>(event["begin"].asInt64() / DAY);
}

/// The chests that aren't taken yet. Those that were won stay after the event's end.
Value chestsToTake(const Value& event) {
    const int64_t end = endOfChests(event);
    Value chests = Value::list();
    int stage = 0;
    for (const Value& level : event["levels"].items()) {
        const std::string item = std::string(CHEST_ITEM) + std::to_string(++stage);
        const bool isWon = M3User::instance().isCompleteConcreteLevel(level.asInt());
        if (!isClaimed(item, actionIdOfChests(event)) && (isWon || now() < end)) {
            Value chest = makeAction(event["type"].asString(), item, event["begin"].asInt64(), end);
            chest.set("level", level);
            chest.set("stage", stage);
            chest.set("canClaimReward", isWon);
            chests.append(chest);
        }
    }
    return chests;
}

/// The latest event. One begins a week after the one before, for a player with enough levels ahead who has taken what
/// he had won.
Value chestEvent() {
    constexpr int FIRST_LEVEL_WITH_CHESTS = 21;
    constexpr int STAGES = 3;
    constexpr int LEVELS_BETWEEN = 3;
    Value event = notes().edit(CHESTS);
    const int lastLevel = M3User::instance().findLastLevel();
    const int lastChest = lastLevel + STAGES * LEVELS_BETWEEN;
    if (now() < event["begin"].asInt64() + 7 * DAY || lastLevel < FIRST_LEVEL_WITH_CHESTS ||
        lastChest > match3::LocationManager::getInstance().getLastExistingLocation()->levelEnd() ||
        chestsToTake(event).size() > 0) {
        return event;
    }
    Value levels = Value::list();
    for (int level = lastLevel + LEVELS_BETWEEN; level <= lastChest; level += LEVELS_BETWEEN) {
        levels.append(level);
    }
    note(CHESTS, Value::map({{"begin", now()}, {"type", chestTypeOfTheDay()}, {"levels", levels}}));
    return notes().edit(CHESTS);
}

int actionIdOf(std::string_view item) {
    const Value known = notes();
    return item.starts_with(CHEST_ITEM) ? actionIdOfChests(known[CHESTS]) : known[RETURN]["actionId"].asInt();
}

}  // namespace

void dropMissedChests() {
    Value event = notes().edit(CHESTS);
    if (!event.isMap() || now() < endOfChests(event)) {
        return;
    }
    Value won = Value::list();
    for (const Value& level : event["levels"].items()) {
        if (M3User::instance().isCompleteConcreteLevel(level.asInt())) {
            won.append(level);
        }
    }
    if (won.size() < event["levels"].size()) {
        event.set("levels", won);
        note(CHESTS, event);
    }
}

void addChestEvent(Value response) {
    const Value event = chestEvent();
    const int64_t end = endOfChests(event);
    const Value items = chestsToTake(event);
    if (now() >= end && items.size() == 0) {
        return;
    }
    Value chests = makeAction(event["type"].asString(), "", event["begin"].asInt64(), end);
    chests.set("items", items);
    response.set("chests", chests);
}

void addSaleOrPresent(Value response) {
    response.set("billingAction", currentSale());
    response.set("specialOffer", presentForReturn());
}

void addPayerType(Value response) {
    if (const int type = payerType(); type != 0) {
        response.set("profileType", type);
        response.set("shopProfileType", type);
    }
}

void addOffers(Value record) {
    addSaleOrPresent(record);
    addChestEvent(record);
    addPayerType(record);
    record.set("availableFirstPayMoves", M3User::instance().findLastLevel() >= FIRST_LEVEL_WITH_OFFERS &&
                                             countPayments() == 0 && !notes().has("firstMoves"));
}

void notePlayersReturn(int64_t day) {
    constexpr int SHORT_ABSENCE = 3;  // days
    constexpr int LONG_ABSENCE = 7;
    const int64_t today = TimeUtil::instance().beginOfDay();
    // The device's clock may be ahead.
    const int absence = TimeUtil::daysBetween(User::instance().lastLogin, std::min(day, today));
    if (M3User::instance().findLastLevel() >= FIRST_LEVEL_WITH_OFFERS && absence >= SHORT_ABSENCE) {
        const char* const present = absence >= LONG_ABSENCE ? "comeback_gift" : "comeback_lives";
        note(RETURN, makeAction("ComebackOffer", present, today, today + 2 * DAY));
    }
}

bool creditPayment(const BillingItem& item, const std::string& receipt) {
    const Value sale = saleOfTheDay();
    const Value order = M3Repository::getInstance().localDataUtil().getSavedResponse("order of " + item.nameItem());
    if (!creditPurchase(item, Md5Extension::encode(receipt), order)) {
        return false;
    }
    note("lastPayment", now());
    if (sale["itemId"] == item.nameItem()) {
        note("boughtSale", sale["actionId"]);
    }
    return true;
}

void noteClaim(const std::string& item) {
    ValueList claims = claimsAndPayments();
    claims.emplace_back(claimOf(item, actionIdOf(item)));
    LocalUserProcessor::instance().updateParam(CREDITED_PAYMENTS_KEY, Value::list(std::move(claims)));
}

void noteFirstMoves() {
    note("firstMoves", true);
}

}  // namespace game::stand_in
