/*
 * Keeps an open market dialog in step with the market manager. Market updates, the timeout of a
 * sent command and the end of a reward flight all lead to onMarketManagerStateUpdated(), which
 * lifts the wait screen and refreshes the dialog. While rewards fly, the refresh is held back, and
 * onRewardsLayerComplete() makes up for it. Closing and destruction both go through
 * stopListening().
 */
#include "dialogs/farm/market/MarketDialogBase.h"

#include "display/tree/Scenery.h"
#include "farm/model/market/MarketEvent.h"
#include "farm/model/user/FarmUser.h"
#include "platform/tween/Delayed.h"
#include "player/dialogs/openDialog.h"

namespace game::dialogs {

void MarketDialogBase::initialize() {
    _marketManager = farm::MarketManager::instance();
    // The check comes before the base is initialized, as market() and the dialogs built on it use
    // the manager without testing it.
    if (!_marketManager) {
        throw std::logic_error("The market is open only on the farm");
    }
    DovizudivRequiredBaseDialog::initialize();
    translate(TITLE, "tfTitle");
    showFarmMoney();
    listenUntilClosed(farm::MarketEvent::MARKET_UPDATED, [this] { onMarketManagerStateUpdated(); });
    addEventListener(display::Event::CLOSE, display::Listener::closure(this, [this](display::Event&) { close(); }));
    display::Scenery::current->juggler.add(this);
}

void MarketDialogBase::close() {
    stopListening();
    DovizudivRequiredBaseDialog::close();
}

void MarketDialogBase::stopListening() {
    leaveJuggler();
    // Dropping the holds ends the subscriptions made by listenUntilClosed().
    _listening.clear();
    _awaitingAnswer.release();
}

void MarketDialogBase::listenUntilClosed(const char* eventType, std::function<void()> handler) {
    const auto listener = [handler = std::move(handler)](events::Event&) { handler(); };
    _listening.push_back(eventDispatcher().listen(eventType, events::Listener::closure(this, listener)));
}

const farm::MarketDO& MarketDialogBase::market() const {
    // One shared empty state serves as the answer until the manager has its own, so callers always
    // get a valid reference.
    static const farm::MarketDO none;
    return _marketManager->marketDo() ? *_marketManager->marketDo() : none;
}

display::DisplayObject* MarketDialogBase::counterOf(std::string_view itemName) {
    return itemName == player::RewardNames::FARM_MONEY ? &part("PanelAddCoins") : nullptr;
}

void MarketDialogBase::showFarmMoney() const {
    setTfText("PopupCanvas.PanelAddCoins.tfCoinsCount", std::to_string(farm::FarmUser::instance().farmMoney()));
}

void MarketDialogBase::uiLock() {
    constexpr double PATIENCE_SECONDS = 10;
    _awaitingAnswer = player::holdWaitScreen();
    // The timeout calls the same handler as a real update, so an unanswered command ends in an
    // unlocked dialog showing the current state.
    tween::Delayed::call(PATIENCE_SECONDS, this, &MarketDialogBase::onMarketManagerStateUpdated);
}

void MarketDialogBase::onMarketManagerStateUpdated() {
    // Without this, the timeout of an answered command would still fire and could lift the wait
    // screen of a later one too early.
    tween::Delayed::killCallsTo(this, &MarketDialogBase::onMarketManagerStateUpdated);
    _awaitingAnswer.release();
    if (!closed() && !_areRewardsFlying) {
        showFarmMoney();
        refresh();
    }
}

void MarketDialogBase::flyRewards(const widgets::RewardEffectsLayer::Rewards& rewards) {
    _areRewardsFlying = true;
    widgets::RewardEffectsLayer::getInstance().showRewards(
        rewards, {.onComplete = {this, &MarketDialogBase::onRewardsLayerComplete}});
}

void MarketDialogBase::onRewardsLayerComplete() {
    // The flag must be cleared first, or the update that follows would skip the refresh held back
    // during the flight.
    _areRewardsFlying = false;
    onMarketManagerStateUpdated();
}

}  // namespace game::dialogs
