/*
 * Carries out the purchase of extra moves in the dialog that offers to continue a level. A tap
 * goes to onClickBuy, which either uses moves already in stock or starts a purchase or a video;
 * the success callbacks then meet in activateBooster, which asks the level to apply the booster.
 * The level answers with events: onMovesApplied shows the rewards and closes the dialog through
 * rewardComplete, while onMovesRefused gives control back to the player. _chosen holds the tapped
 * item throughout, so the callbacks need no argument for it.
 */
#include "board_view/panels/IGameFieldUI.h"
#include "board_view/panels/PanelFlights.h"
#include "dialogs/level_lost/LevelPrefailDialog.h"
#include "dialogs/level_lost/PrefailSession.h"
#include "dialogs/level_lost/movesOffers.h"
#include "match3/board/M3GameEvent.h"
#include "match3/boosters/BoosterNames.h"
#include "match3/statistics/CategoryLevels.h"
#include "platform/context/Injector.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/level/AmplitudeLevelStatistic.h"
#include "player/analytics/session/SessionManager.h"
#include "player/analytics/vocabulary/CategoryBooster.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/boosters/BuyBoostersController.h"
#include "player/config/M3GameConfig.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "services/sound/SoundManager.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

using match3::BoosterNames;
using match3::M3GameEvent;
using player::BuyBoostersController;

namespace {

constexpr std::string_view PREFAIL_CHANNEL = "LevelPrefailDialog";

// The stock check and the BOOSTER event have to agree on the booster's name, so both take it from
// here.
const char* boosterOf(const player::BillingItem& offer) {
    return offer.nameItem() == ASK_MOVES_OFFER ? BoosterNames::BONUS_ASKED_MOVES : BoosterNames::BONUS_MOVES;
}

bool areMovesInStock(const player::BillingItem& offer) {
    const int stock = player::M3User::instance().boosters().getCount(boosterOf(offer));
    // The first test matters when the offer holds none of this booster: with nothing in stock, 0
    // >= 0 would otherwise pass. With 5 in the offer, a stock of 5 is enough and 4 is not.
    return stock > 0 && stock >= offer.getRewardCount(boosterOf(offer));
}

void updateMovesCount() {
    player::M3Repository::getInstance().eventDispatcher().dispatchEvent(events::Event(M3GameEvent::UPDATE_MOVES_COUNT));
}

/// The counter shows the new moves when the star lands on it, or at once where the level has no counter.
void flyStarToMovesCounter(context::Injector* level, Point start) {
    display::TextField* const counter = level && level->hasMapping<board_view::IGameFieldUI>()
                                            ? level->get<board_view::IGameFieldUI>()->movesPanel().movesText()
                                            : nullptr;
    if (!counter) {
        updateMovesCount();
        return;
    }
    level->get<board_view::PanelFlights>()->createStarTween(
        start, counter->localToGlobal(counter->getBounds(counter).center()),
        {.speed = 1.5F, .landed = &updateMovesCount});
}

}  // namespace

void LevelPrefailDialog::onClickBuy(ItemBonusMoves& item) {
    // _chosen is set below this guard, so a second tap can't swap the item while a purchase is
    // running.
    if (_isBuying || closed() || !touchable) {
        return;
    }
    const Ref<player::BillingItem>& offer = item.billingItem();
    _chosen = &item;
    player::Analytics::trackDesign("Levels:ContinueWindow", 1, player::M3Analytics::areaLevel(_level));
    Cc::log("LevelPrefailDialog :: onClickBuy : " + offer->nameItem());
    if (offer->nameItem() == ASK_MOVES_OFFER) {
        PrefailSession::getInstance().askedLevels.insert(_level);
    }
    trackClick("btnBuyBonusMoves_" + offer->nameItem());
    // Moves left over from another offer don't pay for the booster of this one.
    if (areMovesInStock(*offer) && (!item.showsBooster() || _paid == &item)) {
        // activateBooster sets _paid, so after a refusal the same item can be tapped again and
        // draws on the stock instead of being bought twice.
        activateBooster();
        return;
    }
    player::CategoryBooster::getInstance().buyBoosterSetPlace(player::CategoryBooster::Place::LoseDialog);
    if (item.showVideoAdv()) {
        player::Analytics::getInstance().levelStatistics->setVideoAdsClick();
        // The callback repeats the whole click, which is why _isBuying is still false here: had it
        // been set, the guard at the top would swallow the repeat. The item is held through refTo
        // because the callback outlives this call.
        if (player::ConnectDialog::showIfOffline(
                Delegate<void()>::closure(this, [this, item = refTo(&item)] { onClickBuy(*item); }))) {
            return;
        }
    }
    _isBuying = true;
    BuyBoostersController::getInstance().buyBooster(
        offer,
        {this,
         item.showVideoAdv() ? &LevelPrefailDialog::successVideoCallback : &LevelPrefailDialog::successBuyCallback},
        {this, &LevelPrefailDialog::onBuyFailed}, item.showVideoAdv());
}

void LevelPrefailDialog::successVideoCallback() {
    // The video may end after the level is gone. The state is held weakly, so it has to be locked
    // and checked before its injector is used.
    const Ref<player::ILevelState> state = prefail().state.lock();
    if (closed() || !state || !state->injector()) {
        return;
    }
    player::Analytics::getInstance().levelStatistics->setVideoAdsViewed();
    player::SessionManager::sendVideoAdsMovesViewed();
    if (const Ref<player::UserLevel> record = player::M3User::instance().findLevel(_level)) {
        record->availableSeeAdv = false;
    }
    player::M3Repository::getInstance().prefailOpeningCount = 0;
    if (state->injector()->hasMapping<player::AmplitudeLevelStatistic>()) {
        state->injector()->get<player::AmplitudeLevelStatistic>()->setVideoShow(_currentVideoButton);
    }
    activateBooster();
}

void LevelPrefailDialog::successBuyCallback() {
    if (closed()) {
        return;
    }
    services::SoundManager::getInstance()->stopJingles();
    if (_chosen->billingItem()->nameItem() == player::M3GameConfig::instance().movesActionName) {
        player::User::instance().updateData(Value::map({{"removeFirstPayMoves", true}}));
    }
    activateBooster();
    services::SoundManager::getInstance()->playMusic("music_moves_bought");
}

void LevelPrefailDialog::activateBooster() {
    constexpr double PATIENCE_SECONDS = 10;
    events::EventDispatcher& level = eventDispatcher();
    _isBuying = false;
    _paid = _chosen;
    touchable = false;
    // If neither answer comes within 10 s, the player gets control back instead of facing a frozen
    // dialog.
    tween::Delayed::call(PATIENCE_SECONDS, this, &LevelPrefailDialog::enableTouch);
    level.dispatchEvent(events::Event(M3GameEvent::CONTINUE_GAME));
    // The listeners go in before the BOOSTER event is sent, because the level may answer while
    // dispatchEvent is still running. Clearing first drops those of an earlier attempt, or one
    // answer would be handled twice.
    _hearingTheBooster.clear();
    _hearingTheBooster.push_back(level.listen(M3GameEvent::APPLY_BOOSTER, {this, &LevelPrefailDialog::onMovesApplied}));
    for (const char* failure : {M3GameEvent::BONUS_MOVES_NULL, M3GameEvent::BOOSTER_REFUSED}) {
        _hearingTheBooster.push_back(level.listen(failure, {this, &LevelPrefailDialog::onMovesRefused}));
    }
    const player::BillingItem& offer = *_chosen->billingItem();
    level.dispatchEvent(match3::BoosterEvent(match3::BoosterEvent::BOOSTER, boosterOf(offer),
                                             BuyBoostersController::boughtMovesOf(offer)));
}

void LevelPrefailDialog::onMovesRefused(events::Event& event) {
    if (event.type() == M3GameEvent::BONUS_MOVES_NULL) {
        Cc::errorch(PREFAIL_CHANNEL, "bonusMoves is 0");
    }
    _hearingTheBooster.clear();
    // A timer left running would cut into the next attempt: refused at 2 s and retried at 3 s, the
    // old one would unlock the dialog at 10 s, 7 s into the new wait.
    tween::Delayed::killCallsTo(this, &LevelPrefailDialog::enableTouch);
    enableTouch();
}

void LevelPrefailDialog::onMovesApplied(events::Event& /*event*/) {
    _hearingTheBooster.clear();
    tween::Delayed::killCallsTo(this, &LevelPrefailDialog::enableTouch);
    // Locked again because the timer may have unlocked the dialog before a late answer.
    touchable = false;
    const player::BillingItem& offer = *_chosen->billingItem();
    if (_chosen->showVideoAdv()) {
        player::CategoryInterface::buttonClickDialog("eventRewardsReceived_" + offer.nameItem());
    }
    if (!_chosen->showsBooster()) {
        rewardComplete();
        return;
    }
    widgets::RewardEffectsLayer::Rewards flights;
    for (const player::Reward& reward : offer.rewards()) {
        // Moves are left out, since the star in rewardComplete stands for them.
        if (!BoosterNames::isBonusMoves(reward.name)) {
            flights.push_back({reward.name, reward.count, refTo(_chosen)});
        }
    }
    widgets::RewardEffectsLayer::getInstance().showRewards(flights,
                                                           {.panelsUpdated = true,
                                                            .place = std::string(player::GAME_LOSE_DIALOG.id),
                                                            .onComplete = {this, &LevelPrefailDialog::rewardComplete}});
}

void LevelPrefailDialog::rewardComplete() {
    if (closed()) {
        return;
    }
    const Ref<player::ILevelState> state = prefail().state.lock();
    // The star starts at the item's origin, so that position is read before close(). Without a
    // level the counter is updated at once.
    flyStarToMovesCounter(state ? state->injector() : nullptr, _chosen->localToGlobal({}));
    Cc::logch(PREFAIL_CHANNEL, "closeWindowAfterBuy");
    close();
}

}  // namespace game::dialogs
