/*
 * Turns actions of the player into Firebase events, each with a name from FirebaseEvents and,
 * where needed, a map of parameters. Whatever is sent passes through sendToFirebase(); events that
 * need the player's progress get there by way of sendWithLastLevel(). The methods keep no record
 * of what they have sent, so a limit such as once per installation isn't applied in them: a
 * repeated call is handed to the tracker again.
 */
#include "player/analytics/vocabulary/FirebaseEventSender.h"

#include <algorithm>

#include "platform/context/AppContext.h"
#include "player/analytics/Trackers.h"
#include "player/analytics/eventValues.h"
#include "player/analytics/trackers/FirebaseEvents.h"
#include "player/analytics/trackers/FirebaseTracker.h"
#include "player/billing/BillingItem.h"
#include "player/user/M3User.h"

namespace game::player {

namespace {

// Names are compared whole and with their case. A booster listed here is reported as BONUS_MOVES
// and not as BOOSTER_USED.
constexpr std::string_view BOOSTERS_MOVES_LIST[] = {"bonusMoves", "bonusAskedMoves", "bonus_moves_wand", "effectMoves"};
// A name in neither list is reported as a start booster, so a new field booster has to be added
// here to get its own type.
constexpr std::string_view BOOSTERS_FIELD_LIST[] = {"wand", "move", "paw", "lollipop"};

void sendToFirebase(const char* event, const Value& params = {}) {
    // Without Trackers in the context the event is dropped, not queued for later.
    if (const Trackers* trackers = context::AppContext::find<Trackers>()) {
        trackers->firebase().sendEvent(event, params);
    }
}

void sendWithLastLevel(const char* event, Value params = {}) {
    // Read at the moment of sending, so callers can't pass a level of their own. Events about a
    // particular level use sendToFirebase() instead.
    params.set("level", M3User::instance().findLastLevel());
    sendToFirebase(event, params);
}

}  // namespace

void FirebaseEventSender::tutorialBegin() {
    sendToFirebase(FirebaseEvents::TUTORIAL_BEGIN);
}

void FirebaseEventSender::tutorialComplete() {
    sendToFirebase(FirebaseEvents::TUTORIAL_COMPLETE);
}

void FirebaseEventSender::tutorialSkip() {
    sendToFirebase(FirebaseEvents::TUTORIAL_SKIP);
}

void FirebaseEventSender::firstLose(int level) {
    sendToFirebase(FirebaseEvents::FIRST_LOSE, Value::map({{"level", level}}));
}

void FirebaseEventSender::firstDie(int level) {
    sendToFirebase(FirebaseEvents::FIRST_DIE, Value::map({{"level", level}}));
}

void FirebaseEventSender::shopClick() {
    sendWithLastLevel(FirebaseEvents::SHOP_CLICK);
}

void FirebaseEventSender::promoClick() {
    sendWithLastLevel(FirebaseEvents::PROMO_CLICK);
}

void FirebaseEventSender::gamechangeClick() {
    sendWithLastLevel(FirebaseEvents::GAMECHANGE_CLICK);
}

void FirebaseEventSender::earnCoins(std::string_view source, int count) {
    // The source travels inside the currency's name: 50 coins from "quest" are sent as
    // "coins_quest" with the value 50. Spending sends the currency's name unchanged.
    sendToFirebase(FirebaseEvents::EARN_VIRTUAL_CURRENCY,
                   Value::map({{"virtual_currency_name", "coins_" + std::string(source)}, {"value", count}}));
}

void FirebaseEventSender::trackRewards(std::string_view source, const Rewards& rewards) {
    for (const Reward& reward : rewards) {
        // Other rewards are passed over. Two rewards of 10 and 20 coins make two events, not one
        // of 30.
        if (reward.name == RewardNames::COINS) {
            earnCoins(source, reward.count);
        }
    }
}

void FirebaseEventSender::spendVirtualCurrency(const Value& itemName, std::string_view currency, int count) {
    sendToFirebase(FirebaseEvents::EVENT_SPEND_VIRTUAL_CURRENCY,
                   Value::map({{"item_name", itemName}, {"virtual_currency_name", currency}, {"value", count}}));
}

void FirebaseEventSender::boosterUsed(int level, std::string_view booster) {
    // Extra moves are tested first, and the return below keeps them from being reported as a used
    // booster as well.
    if (std::ranges::count(BOOSTERS_MOVES_LIST, booster) > 0) {
        sendToFirebase(FirebaseEvents::BONUS_MOVES, Value::map({{"level", level}, {"type", booster}}));
        return;
    }
    const char* type = std::ranges::count(BOOSTERS_FIELD_LIST, booster) > 0 ? "field_bosster" : "start_booster";
    sendToFirebase(FirebaseEvents::BOOSTER_USED, Value::map({{"level", level}, {"type", type}, {"name", booster}}));
}

void FirebaseEventSender::livesBought(const BillingItem* item) {
    if (item) {
        sendWithLastLevel(FirebaseEvents::LIVE_BOUGHT, Value::map({{"type", item->nameItem()}}));
    }
}

void FirebaseEventSender::cancelPayment(const BillingItem& item) {
    // The cost comes from price(), whereas CategoryPayments::setItem() keeps getDbPrice(), so the
    // two reports don't draw on the same figure.
    sendWithLastLevel(FirebaseEvents::CANCEL_PAYMENT,
                      Value::map({{"item_name", item.nameItem()}, {"item_cost", decimalValue(item.price())}}));
}

void FirebaseEventSender::eventVideoAD() {
    sendWithLastLevel(FirebaseEvents::EVENT_VIDEOADS);
}

void FirebaseEventSender::postScore(int level, std::string_view type, int score) {
    Value params = Value::map({{"level", level}, {"character", type}});
    // Negative scores are left out too, and the event is then sent without the "score" key.
    if (score > 0) {
        params.set("score", score);
    }
    sendToFirebase(FirebaseEvents::POST_SCORE, params);
}

void FirebaseEventSender::openBonusLocation(int itemId) {
    sendToFirebase(FirebaseEvents::SELECT_CONTENT,
                   Value::map({{"content_type", "bonus_location"}, {"item_id", itemId}}));
}

void FirebaseEventSender::bonusLocationReward(int id) {
    // Has the same content type and id key as openBonusLocation(), so an opening and its reward
    // can be matched if callers pass the same id for both.
    sendToFirebase(FirebaseEvents::COMPLETE_CONTENT, Value::map({{"content_type", "bonus_location"}, {"item_id", id}}));
}

void FirebaseEventSender::leaderboardReward(int place) {
    // Place 1 becomes "LeaderboardQuest1", so each place is an achievement of its own.
    sendToFirebase(FirebaseEvents::UNLOCK_ACHIEVEMENT,
                   Value::map({{"achievement_id", "LeaderboardQuest" + std::to_string(place)}}));
}

void FirebaseEventSender::mailboxReward(int id) {
    sendToFirebase(FirebaseEvents::MAILBOX_RECEIVED, Value::map({{"item_id", id}}));
}

void FirebaseEventSender::eventStart(std::string_view type) {
    sendWithLastLevel(FirebaseEvents::EVENT_START, Value::map({{"type", type}}));
}

void FirebaseEventSender::eventComplete(std::string_view type) {
    sendWithLastLevel(FirebaseEvents::EVENT_COMPLETE, Value::map({{"type", type}}));
}

void FirebaseEventSender::levelUp(int level) {
    // Sent directly, because sendWithLastLevel() would use the same "level" key for the player's
    // last level.
    sendToFirebase(FirebaseEvents::EVENT_LEVEL_UP, Value::map({{"level", level}}));
}

}  // namespace game::player
