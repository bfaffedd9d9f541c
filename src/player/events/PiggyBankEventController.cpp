/*
 * Ties one live event to one shop item. First wins announce coins, the event's first counter holds
 * them, buy() sells what it holds, and the credited order restarts the event with what is left
 * over. The coins live in the event's record; this class keeps just the running transaction, the
 * last earning and two flags with the state at the last offer. resetShowDialogStatus() has to
 * follow an offer, or isNeedShowBuyDialog() goes on asking for it.
 */
#include "player/events/PiggyBankEventController.h"

#include <fmt/chrono.h>

#include <algorithm>

#include "net/ApiConnector.h"
#include "platform/base/Numbers.h"
#include "platform/context/AppContext.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItemManager.h"
#include "player/billing/BillingTransactionBase.h"
#include "player/config/GameConfig.h"
#include "player/dialogs/PurchaseSuccessWindowParams.h"
#include "player/dialogs/openDialog.h"
#include "player/events/GameEventsManager.h"
#include "player/tasks/M3TaskManagerModule.h"
#include "player/time/TimeUtil.h"
#include "player/time/localDate.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"
#include "services/storage/LocalData.h"

namespace game::player {

namespace {

constexpr const char* PIGGY_LAST_SHOWN_KEY = "piggy_bank_last_showed";

Ref<GameEventData> piggyDefinition() {
    return GameConfig::instance().events.getEventByName(PiggyBankEventController::EVENT_NAME);
}

}  // namespace

PiggyBankEventController& PiggyBankEventController::getInstance() {
    return context::AppContext::get<PiggyBankEventController>();
}

void PiggyBankEventController::construct() {
    GameEventsManager& manager = User::instance().events();
    manager.addEventListener(GameEventsManager::INIT, {this, &PiggyBankEventController::onEventsLoaded});
    manager.addEventListener(UserEvent::EVENT_UPDATED, {this, &PiggyBankEventController::onEvent});
    BillingApi::getInstance().addEventListener(BillingApi::ORDER_CREDITED,
                                               {this, &PiggyBankEventController::onOrderCredited});
}

void PiggyBankEventController::onEventsLoaded(events::Event&) {
    // A bank that is already full when the events load thus does not count as having just become
    // full.
    resetLastFlags();
}

void PiggyBankEventController::onEvent(events::Event& event) {
    if (event.data()[0] == EVENT_NAME) {
        dispatchEvent(events::Event(CHANGE));
    }
}

Ref<BillingItem> PiggyBankEventController::getBillingItem() const {
    return BillingItemManager::getInstance().getItemById(ITEM_NAME);
}

Ref<UserGameEvent> PiggyBankEventController::getEvent() const {
    return User::instance().events().getEvent(EVENT_NAME);
}

int PiggyBankEventController::getParam(std::string_view name, int fallback) const {
    const Ref<GameEventData> definition = piggyDefinition();
    return definition ? definition->getParam(name, fallback) : fallback;
}

bool PiggyBankEventController::isActive() const {
    const Ref<UserGameEvent> event = getEvent();
    // buy() relies on this check when it uses the shop item without testing it for null.
    return getBillingItem() && piggyDefinition() && event && !event->finished();
}

bool PiggyBankEventController::isShown() const {
    return isActive() && net::ApiConnector::getInstance().online();
}

int PiggyBankEventController::getTimeLeft() const {
    const Ref<UserGameEvent> event = getEvent();
    return event ? std::max(0, event->timeLeft()) : 0;
}

int PiggyBankEventController::getCurCount() const {
    const Ref<UserGameEvent> event = getEvent();
    // Capped, so a counter of 75 with a maximum of 60 reads as 60. Without an event or a counter
    // the bank counts as empty.
    return event && event->firstCounter() ? std::min(event->firstCounter()->value, getMaxCount()) : 0;
}

bool PiggyBankEventController::tryEarCoinsOnLevelEnd(int level, int levelDifficulty) {
    const auto record = M3User::instance().findLevel(level);
    if (!record || record->completed() || !isActive()) {
        // Cleared so that lastEarnedCoins() does not repeat the sum of an earlier win.
        _lastEarnedCoins = 0;
        return false;
    }
    const int amount = levelDifficulty == 1   ? getHardLevelCoins()
                       : levelDifficulty == 2 ? getSuperHardLevelCoins()
                                              : getLevelCoins();
    // Only the free room can be earned: with a maximum of 2000, 1800 in the bank and 400 for the
    // level, it is 200. A full bank earns 0, which is still announced.
    _lastEarnedCoins = std::min(amount, toInt(static_cast<double>(getMaxCount()) - getCurCount()));
    M3User::instance().dispatchEvent(
        events::Event(M3TaskManagerModule::PIGGY_COINS_EARN, false, false, _lastEarnedCoins));
    return true;
}

bool PiggyBankEventController::isNeedShowBuyDialog() const {
    // The flags change only in resetLastFlags(), so a threshold reached since then keeps asking
    // until the offer is noted. Apart from that, the stored day decides: an offer is due when it
    // differs from today.
    return isShown() && ((!_lastCheckWasFull && isFull()) || (!_lastCheckHasMin && hasMinimumToBy()) ||
                         services::LocalData::getInstance().getString(PIGGY_LAST_SHOWN_KEY) != todayOnDevice());
}

void PiggyBankEventController::resetShowDialogStatus() {
    resetLastFlags();
    services::LocalData::getInstance().setString(PIGGY_LAST_SHOWN_KEY, todayOnDevice());
}

void PiggyBankEventController::resetLastFlags() {
    _lastCheckWasFull = isFull();
    _lastCheckHasMin = hasMinimumToBy();
}

void PiggyBankEventController::buy() {
    // The reference is weak, so a transaction that no longer exists counts as none running.
    const Ref<BillingTransactionBase> running = _transaction.lock();
    if (!isActive() || !hasMinimumToBy() || (running && !running->finished())) {
        return;
    }
    const Ref<BillingItem> item = getBillingItem();
    // The amount travels with the item, so that onOrderCredited() can tell the coins paid for from
    // those won since.
    item->addClientParam(BillingItem::MULTIPLIER_PARAM, getCurCount());
    _transaction = BillingApi::getInstance().buy(item, {this, &PiggyBankEventController::onSuccesBuy},
                                                 {this, &PiggyBankEventController::onFailBuy});
}

// What was paid for leaves the bank when it is credited, which may be in a later run of the game than the one that
// called buy(). The levels that were won since have filled the bank further.
void PiggyBankEventController::onOrderCredited(events::Event& event) {
    if (event.data() == ITEM_NAME) {
        const int count = getCurCount();
        const Ref<BillingItem> item = getBillingItem();
        // Where the item or its amount is missing, the whole content counts as paid for.
        const int paid = item ? item->getClientParam(BillingItem::MULTIPLIER_PARAM).asInt(count) : count;
        // For example, 40 paid for and 55 in the bank now leave 15. The lower bound covers a bank
        // that holds less than was paid for.
        resetEvent(std::max(count - paid, 0));
    }
}

void PiggyBankEventController::onSuccesBuy(const BillingApiSuccessData& data) {
    openDialog(PURCHASE_SUCCESS_DIALOG, make<PurchaseSuccessWindowParams>(data.item), {.top = true});
}

void PiggyBankEventController::onFailBuy(std::string_view) {
    openDialog(PURCHASE_FAILED_DIALOG, make<PurchaseSuccessWindowParams>(getBillingItem()), {.top = true});
}

void PiggyBankEventController::resetEvent(int coins) {
    if (const Ref<GameEventData> definition = piggyDefinition()) {
        // The counters are cleared even if the definition keeps them, or the coins just sold would
        // remain. The list has a single value, for the first counter; without coins the run begins
        // with no given counters.
        User::instance().events().sendStart(*definition, true, coins > 0 ? Value::list({coins}) : Value());
    }
}

}  // namespace game::player
