/*
 * Shows a factory's contracts and turns drags and clicks into requests to it. Once initialize has
 * registered the listeners, factory events lead to updateContracts, which redraws the slots and
 * the active block from the factory's current state, while a one-second ticker refreshes only the
 * time and the boost price. A recipe picked in the field menu opens a _drag, onTouchMove follows
 * it, and a drop on the queue ends in startContract. The drop itself redraws nothing; the
 * factory's event does. The holds in _listening live from initialize until stop, and other methods
 * take a non-empty list to mean that the dialog is set up.
 */
#include "dialogs/farm/production/DovizudivFactoryDialog.h"

#include <fmt/format.h>

#include <algorithm>

#include "dialogs/farm/production/ProductionHints.h"
#include "display/tree/TouchEvent.h"
#include "display/tree/TouchPhase.h"
#include "display/tree/tweenProperties.h"
#include "farm/field/BuilderState.h"
#include "farm/field/farmDialogs.h"
#include "farm/model/FactoryEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/statistics/CategoryMetagame.h"
#include "farm/model/statistics/FarmSessionManagerModule.h"
#include "platform/base/random.h"
#include "platform/tween/Tweens.h"
#include "player/rewards/RewardManager.h"
#include "player/time/TimeUtil.h"
#include "shell/Ticker.h"
#include "ui/elements/whenClicked.h"
#include "widgets/farm/CursorToolController.h"
#include "widgets/farm/UIMessage.h"

namespace game::dialogs {

using farm::CategoryMetagame;
using farm::FactoryEvent;
using player::RewardManager;

const ClassInfo& DovizudivFactoryDialog::info() {
    using Self = DovizudivFactoryDialog;
    static const ClassInfo info =
        ClassInfo::of<Self, DialogWindowScenery>("dialogs.DovizudivFactoryDialog")
            .bind(&Self::_activeBlock, "PopupCanvas.BlockProductionActive")
            .bind(&Self::_activeImage, "PopupCanvas.BlockProductionActive.ContainerBoosterImage")
            .bind(&Self::_progressBar, "PopupCanvas.BlockProductionActive.StorageProgress.StorageProgressBar")
            .bind(&Self::_boost, "PopupCanvas.BlockProductionActive.Boost")
            .bind(&Self::_factoryImage, "PopupCanvas.BlockProductionIdle.ContainerImage")
            .bind(&Self::_queueBlock, "PopupCanvas.BlockProductionQueue")
            .bind(&Self::_queueItems, "PopupCanvas.BlockProductionQueue.ContainerItems")
            .bind(&Self::_buttonUpgrade, "PopupCanvas.ButtonUpgrade")
            .bind(&Self::_fieldMenu, "FieldMenu");
    return info;
}

// A build that is null or not a FactoryBase throws before anything else is set up, so the handlers
// registered below can use _factory without a null check.
void DovizudivFactoryDialog::initialize() {
    _factory = std::dynamic_pointer_cast<farm::FactoryBase>(params(farm::FACTORY_DIALOG).build);
    if (!_factory) {
        throw std::logic_error("The factory dialog was opened without a factory");
    }
    _className = _factory->info().params.getParam("className").asString();
    _analyticsKey = _className + "Dialog";
    DovizudivRequiredBaseDialog::initialize();

    setTfText("PopupCanvas.tfTitle.tfTitle", factoryText("title"));
    setTfText("PopupCanvas.BlockProductionIdle.tfDescr", services::T::text(_factory->info().description));
    _activeImage->targetSize(150, 150);
    _factoryImage->targetSize(170, 170);
    _factoryImage->updateDO(_factory->info());
    _buttonUpgrade->updateLevel(*_factory);
    onClick("ButtonUpgrade", "UpgradeClick", [this] {
        if (_factory->uiUpgradeClick()) {
            close();
        }
    });
    // The three boost buttons share one handler, and only the buy button passes true, which makes
    // the handler check the price first.
    for (ui::UIButton* const button : {_boost->buy, _boost->booster, _boost->video}) {
        ui::whenClicked(this, button, [this, button] { onButtonBuyClick(button == _boost->buy); });
    }
    _slotExtra = make<FactorySlotBuy>();
    _queueItems->addChild(_slotExtra);
    ui::whenClicked(this, _slotExtra.get(), [this] { onAddSlotClick(); });
    _fieldMenu->show(_factory);
    _fieldMenu->addEventListener(farm::MatagameFieldPanel::FIELD_TOOL_SELECTED,
                                 {this, &DovizudivFactoryDialog::fieldToolSelectedHandler});
    // Made before the listeners below, because the inactivity handlers use it without a null
    // check.
    _inactiveHint = make<farm::DovizudivInactiveHint>(*this, ProductionHints::SHOWS_PER_DIALOG);

    // Registers a handler that ignores the event's contents and keeps its hold in _listening, so
    // that clearing the list in stop ends them all together.
    const auto on = [this](events::EventDispatcher& source, const char* type, auto handler) {
        _listening.push_back(
            source.listen(type, events::Listener::closure(this, [handler](events::Event&) { handler(); })));
    };
    for (const char* const type : {FactoryEvent::CONTRACT_STARTED, FactoryEvent::CONTRACT_FINISHED,
                                   FactoryEvent::CONTRACT_TIME_END, FactoryEvent::BUY_SLOT}) {
        on(_factory->events(), type, [this] { updateContracts(); });
    }
    on(_factory->events(), FactoryEvent::CONTRACT_BOOSTED, [this] { onBoosted(); });
    on(eventDispatcher(), farm::BuilderState::GAMESTATE_INACTIVE, [this] { metagameStateInactiveHandler(); });
    on(eventDispatcher(), farm::BuilderState::GAMESTATE_ACTIVE, [this] { _inactiveHint->hide(); });
    _listening.push_back(shell::Ticker::getInstance().listenSec1({this, &DovizudivFactoryDialog::updateTime}));

    // The resting position and full width must be read before the first updateContracts, as
    // showActiveBlock moves the block and updateTime resizes the bar.
    _activeY = _activeBlock->y();
    _progressBarWidth = _progressBar->width();
    // Set beforehand to the state that the factory is in, so that a dialog opened on a running
    // contract shows the block at once instead of sliding it in.
    _isActiveShown = _factory->activeContract() != nullptr;
    _activeBlock->setVisible(_isActiveShown);
    updateContracts();
    // Ends the centring tween that updateContracts has just begun, so the queue doesn't slide
    // while the dialog opens.
    _centring.finish();
}

std::string DovizudivFactoryDialog::factoryText(std::string_view id) const {
    // Only these classes have a text domain of their own, such as "metagameWindmillDialog" for
    // "Windmill". A new factory class needs an entry here to get one.
    static constexpr std::array CLASSES{"Alchemy", "FeedMill", "FishHouse", "Kitchen", "MilkFactory", "Windmill"};
    const bool isKnown = std::ranges::find(CLASSES, _className) != CLASSES.end();
    return services::T::domainText(isKnown ? "metagame" + _className + "Dialog" : "", id);
}

void DovizudivFactoryDialog::completeTweenOpen() {
    DovizudivRequiredBaseDialog::completeTweenOpen();
    _fieldMenu->highlight(params(farm::FACTORY_DIALOG).highlightProduct);
}

void DovizudivFactoryDialog::onPreResize() {
    DovizudivRequiredBaseDialog::onPreResize();
    // The hint is null before initialize and again after stop, and a resize may come at either
    // time.
    if (_inactiveHint) {
        _inactiveHint->hide();
    }
}

void DovizudivFactoryDialog::onPostResize(int /*width*/, int /*height*/) {
    // An empty list means that initialize hasn't finished its set-up or that stop has run; in both
    // cases there is no layout to redo.
    if (!_listening.empty()) {
        _fieldMenu->rehighlight();
        updateContracts();
        _centring.finish();
    }
}

void DovizudivFactoryDialog::close() {
    stop();
    if (!disposed()) {
        _fieldMenu->hide();
    }
    DovizudivRequiredBaseDialog::close();
}

// Runs from close and again on destruction. Each step leaves its member empty, so a second run
// does nothing. A drag cut off here hides the cursor but isn't reported as failed or cancelled.
void DovizudivFactoryDialog::stop() {
    _listening.clear();
    if (std::exchange(_drag, std::nullopt)) {
        widgets::CursorToolController::getInstance().hideCursor();
    }
    if (const auto hint = std::exchange(_inactiveHint, nullptr)) {
        hint->dispose();
    }
}

// The queue and the running contract.

void DovizudivFactoryDialog::updateContracts() {
    // Rebuilds everything from the factory rather than from the event, so one handler serves a
    // start, a finish, an expiry and a bought slot, and repeated calls do no harm.
    const std::vector<const farm::Contract*> contracts = _factory->activeContracts();
    fillSlots(contracts);
    showActiveBlock(!contracts.empty());
    if (const farm::ContractData* const running = _factory->activeContractData()) {
        _activeImage->updateByName(running->icon);
        _boost->updateBoost(farm::CONTRACT_BOOST_ITEMS, _factory->contractTimeRemain());
        updateTime();
    }
}

void DovizudivFactoryDialog::fillSlots(const std::vector<const farm::Contract*>& contracts) {
    constexpr float GAP = 10;
    constexpr float ROOM = 680;
    const int slotsCount = _factory->data().params.slotsCount;
    // Slots are only ever added, so a tile keeps its index, and the index is also that of the
    // contract it shows.
    while (std::ssize(_queueSlots) < slotsCount) {
        _queueItems->addChild(_queueSlots.emplace_back(make<FactorySlot>()));
    }
    float width = 0;
    // Places a tile at the current right end of the row, centred vertically. A hidden tile adds no
    // width, so the next one takes its place.
    const auto append = [&width](ui::UIScrollableItem& tile, bool isShown) {
        tile.setVisible(isShown);
        tile.setX(width);
        tile.setY(-tile.tileBounds.height / 2);
        width += isShown ? tile.tileBounds.width + GAP : 0;
    };
    for (size_t i = 0; i < _queueSlots.size(); ++i) {
        _queueSlots[i]->setContent(i < contracts.size() ? contracts[i]->contract : nullptr);
        // The first contract is shown in the active block, so its slot appears only when there are
        // no contracts. With three slots and two contracts, slot 0 is hidden, slot 1 shows the
        // second contract and slot 2 is empty.
        append(*_queueSlots[i], i > 0 || contracts.empty());
    }
    append(*_slotExtra, slotsCount < _factory->info().maxSlots());
    _slotExtra->updatePrice(_factory->getSlotPrice());

    // Shrinks a row wider than ROOM but never enlarges a narrow one. The lower bound of 1 avoids
    // dividing by zero when no tile is shown. For a width of 850 the scale is 0.8.
    const float scale = std::min(1.0F, ROOM / std::max(width, 1.0F));
    // The last tile's GAP is left out of the centring: a width of 850 at scale 0.8 gives -(840 *
    // 0.8) / 2 = -336.
    const float centred = -(width - GAP) * scale / 2;
    _queueItems->setScale(scale);
    // An earlier slide may still be running towards a position worked out for the old row, and
    // would compete for the same X.
    _centring.kill();
    _centring = tween::to(_queueItems, 0.2, {{display::X, centred}}).ease(tween::Ease::Linear);
}

void DovizudivFactoryDialog::showActiveBlock(bool isActive) {
    using namespace display;
    constexpr float SLIDE = 100;
    constexpr double SECONDS = 0.1;
    part("BlockProductionIdle").setVisible(!isActive);
    // Stores the new state and compares the old one in a single step. updateContracts calls this
    // at every event, and without the early return each call would restart the slide.
    if (std::exchange(_isActiveShown, isActive) == isActive) {
        return;
    }
    // Stops a slide in the other direction before the block is given new start values.
    tween::Tweens::killTweensOf(_activeBlock);
    if (isActive) {
        _activeBlock->setVisible(true);
        _activeBlock->setAlpha(0);
        _activeBlock->setY(_activeY + SLIDE);
    }
    // The block arrives from _activeY + 100 and leaves towards _activeY - 100. The completion
    // handler reads _isActiveShown at the end, so the block stays visible during its fade-out and
    // is hidden only if it is still meant to be.
    tween::to(_activeBlock, SECONDS, {{Y, isActive ? _activeY : _activeY - SLIDE}, {ALPHA, isActive ? 1.0 : 0.0}})
        .ease(tween::Ease::Linear)
        .onComplete(this, [this] { _activeBlock->setVisible(_isActiveShown); });
}

void DovizudivFactoryDialog::updateTime(float /*milliseconds*/) {
    constexpr float NARROWEST_BAR = 60;
    if (_factory->disposed()) {
        close();  // an upgrade has replaced it
        return;
    }
    const farm::ContractData* const running = _factory->activeContractData();
    if (!running) {
        return;
    }
    const int seconds = _factory->contractTimeRemain();
    const auto length = static_cast<float>(running->getStageLengthWEffects());
    // The share of the work done: with 25 of 100 seconds left it is 0.75. The clamp covers a
    // remaining time longer than the stage, and a stage of no length counts as done.
    const float fraction = length > 0 ? std::clamp(1 - static_cast<float>(seconds) / length, 0.0F, 1.0F) : 1;
    // The bar never gets narrower than 60. With a full width of 300, a fraction of 0.75 gives 0.75
    // * 240 + 60 = 240.
    _progressBar->setWidth(fraction * (_progressBarWidth - NARROWEST_BAR) + NARROWEST_BAR);
    setTfText("PopupCanvas.BlockProductionActive.tfTimer.tfTimer", player::TimeUtil::formatHMS(seconds, true));
    _boost->setPrice(farm::FarmGameConfig::instance().contractTimePrice.boostPrice(seconds, running->reward));
    // Paying is offered only while at least a second remains and neither the booster nor the video
    // button is visible, so their visibility must be settled before this call.
    _boost->buy->setVisible(seconds >= 1 && !_boost->booster->visible() && !_boost->video->visible());
}

void DovizudivFactoryDialog::onBoosted() {
    if (_factory->isContractFinished(0)) {
        close();
    } else {
        updateContracts();
    }
}

void DovizudivFactoryDialog::onButtonBuyClick(bool isForCoins) {
    CategoryMetagame::trackDialog("BoostClick");
    const farm::Contract* const running = _factory->activeContract();
    if (running && (!isForCoins || RewardManager::getInstance().checkRewardRequirements(_factory->info().reward,
                                                                                        farm::FarmAction::BOOST))) {
        // The factory wants an index, which is the pointer's distance from the start of
        // contracts(). This holds only while activeContract points into that same array.
        _factory->boostContractWDialog(static_cast<int>(running - _factory->contracts().data()));
    }
}

void DovizudivFactoryDialog::onAddSlotClick() {
    CategoryMetagame::trackDialog("ClickBuySlot");
    // The action is named after the slot to be bought: a factory with three slots asks for
    // "buySlot4". The same name finds the price, checks it and labels the spending.
    const std::string action = fmt::format("buySlot{}", _factory->data().params.slotsCount + 1);
    const player::RewardData& price = _factory->info().getBuySlotReward(action);
    if (_factory->isLocked() || !RewardManager::getInstance().checkRewardRequirements(price, action)) {
        return;
    }
    farm::FarmSessionManagerModule::getInstance().farmMoneySpentDetails(
        action + "_" + _factory->info().name, RewardManager::getRequirementQuantity(price, action, "farmMoney"));
    // The row isn't touched here; BUY_SLOT brings updateContracts, which adds the new slot and
    // updates the price of the next.
    _factory->buySlot();
}

// Dragging a recipe.

void DovizudivFactoryDialog::fieldToolSelectedHandler(display::Event& event) {
    const auto selection = event.data().asObject<farm::FieldToolSelection>();
    const farm::ContractData& recipe = selection->tile->contractData;
    CategoryMetagame::trackDialog("ContractTouch:" + recipe.name);
    CategoryMetagame::trackDialog("StartDrag:" + recipe.name);

    const auto cursor = make<widgets::MetagameIconConinater>();
    cursor->targetSize(78, 78);
    cursor->updateByName(recipe.icon);
    widgets::CursorToolController::getInstance().setCursorView(cursor, selection->point);
    // Releases the touch listener of any earlier drag before the new one is registered; a plain
    // assignment would have both registered for a moment.
    _drag.reset();
    // Both bounds are measured once, in the dialog's coordinates, as onTouchMove's touch locations
    // are. The recipe is only pointed to, so its tile must outlive the drag.
    _drag = Drag{&recipe, selection->tile->getBounds(this), _queueBlock->getBounds(this),
                 listen(display::TouchEvent::TOUCH, {this, &DovizudivFactoryDialog::onTouchMove})};
}

void DovizudivFactoryDialog::onTouchMove(display::TouchEvent& event) {
    using display::TouchPhase;
    const display::Touch* const touch = event.getTouch(this);
    if (!touch) {
        removeDrag("FailDrag:");
        return;
    }
    const Point place = touch->getLocation(this);
    if (touch->phase() == TouchPhase::ENDED) {
        // The recipe and the hit test are taken first, because removeDrag empties _drag. The
        // reference stays good, since it refers to the tile's data and not to the drag.
        const farm::ContractData& recipe = *_drag->recipe;
        const bool isOnQueue = _drag->queueBounds.contains(place);
        removeDrag(isOnQueue ? "SuccessDrag:" : "FailDrag:");
        if (isOnQueue) {
            startContract(recipe, place);
        }
    } else if (touch->phase() == TouchPhase::MOVED) {
        // A drag starts on its own tile, so being there means nothing until the finger has left.
        // Moving out and back in cancels the drag without waiting for release.
        if (!_drag->tileBounds.contains(place)) {
            _drag->hasLeftTile = true;
        } else if (_drag->hasLeftTile) {
            removeDrag("CancelDrag:");
        }
    }
}

// Needs a drag in progress, as it reads the recipe's name from _drag before emptying it.
void DovizudivFactoryDialog::removeDrag(std::string_view reportedAs) {
    CategoryMetagame::trackDialog(std::string(reportedAs) + _drag->recipe->name);
    widgets::CursorToolController::getInstance().hideCursor();
    _drag.reset();
}

void DovizudivFactoryDialog::startContract(const farm::ContractData& recipe, Point place) {
    // A full queue is reported before resources are considered. The message differs if the first
    // contract is already finished, as that one is holding up the queue.
    if (!_factory->hasFreeSlot()) {
        widgets::UIMessage::show(text(_factory->isContractFinished(0) ? "queue_is_locked" : "queue_is_full"), place,
                                 this);
    } else if (_factory->tryStartContract(recipe)) {
        ProductionHints::getInstance().userKnowsHowToMakeOrder = true;
    } else {
        widgets::UIMessage::show(text("not_enough_res"), place, this);
    }
}

// The hints for an idle player.

void DovizudivFactoryDialog::metagameStateInactiveHandler() {
    ProductionHints& hints = ProductionHints::getInstance();
    if (!visible() || !_inactiveHint->canShow()) {
        return;
    }
    // The ordering hint comes first, and only for a factory without contracts, when the first
    // queue slot is the visible one to drop on. If no recipe can be suggested, nothing is shown.
    if (!hints.userKnowsHowToMakeOrder && !_factory->isContract()) {
        if (RecipeTile* const recipe = getRandomResourceSlot(); recipe && !_queueSlots.empty()) {
            const FactorySlot& slot = *_queueSlots.front();
            _inactiveHint->showDragDrop({.dragFrom = refTo(recipe),
                                         .dragTo = refTo(slot.imageContainer),
                                         .fromPoint = {RecipeTile::TILE_WIDTH / 2, RecipeTile::TILE_HEIGHT / 2},
                                         .hintText = factoryText("inactiveHintText"),
                                         .hintPosition = Point{0, -slot.tileBounds.height / 2}});
        }
    } else if (_slotExtra->visible() && !std::exchange(hints.userKnowsHowToBuySlot, true)) {
        // The flag is set as the hint is shown, so it appears once. Visibility is tested first, so
        // a hidden button doesn't use the hint up.
        const Rectangle tile = _slotExtra->getBounds(this);  // above it is the button that speeds work up
        _inactiveHint->showTextBubble(services::T::domainText("common", "factorySlotHint"),
                                      {tile.x + tile.width / 2, tile.bottom()}, /*up=*/true);
    }
}

/// The recipe of the product that the player came for, or else any that is open; null where it is locked.
DovizudivFactoryDialog::RecipeTile* DovizudivFactoryDialog::getRandomResourceSlot() const {
    const std::string& wanted = params(farm::FACTORY_DIALOG).highlightProduct;
    std::vector<RecipeTile*> tiles;
    for (const Ref<ui::IScrollableItem>& item : _fieldMenu->containerItems().tiles()) {
        RecipeTile* const tile = tiles.emplace_back(static_cast<RecipeTile*>(item.get()));
        if (!wanted.empty() && tile->contractData.produceRewardItem.itemName == wanted) {
            // A locked wanted recipe gives no hint at all, rather than one for some other product.
            // A wanted product that isn't in the menu falls through to the random choice.
            return tile->isLock() ? nullptr : tile;
        }
    }
    // Counts the tiles before the first locked one, which relies on open recipes being listed
    // first. For open, open, locked the count is 2 and the index is picked from 0 to 1; an empty
    // menu or a locked first tile gives null.
    const auto open = static_cast<int>(std::ranges::find_if(tiles, &RecipeTile::isLock) - tiles.begin());
    return open > 0 ? tiles[static_cast<size_t>(randomInt(0, open - 1))] : nullptr;
}

}  // namespace game::dialogs
