/*
 * Runs the cowshed's dialog: its stalls, a feed that is dragged onto hungry animals, and guidance
 * by an arrow and an inactivity hint. initialize() builds the tiles and listens to the player's
 * farm; changes there come back through onEntitiesChanged() and updateCounts(), which refresh the
 * tiles and choose the feed on offer. Touches pass from touchHandler() to feedClickHandler() at
 * the start of a drag, and to onTouchTile() and dragOver() while _feeding is set. The first animal
 * leads into a task dialog, or directly to the hint. stop() ends the listening, the delayed calls
 * and the drag.
 */
#include "dialogs/farm/production/DovizudivCowshedDialog.h"

#include <algorithm>
#include <numbers>

#include "assets/DovizudivCoreLoader.h"
#include "dialogs/farm/production/ProductionHints.h"
#include "display/tree/TouchEvent.h"
#include "display/tree/TouchPhase.h"
#include "display/tree/tweenProperties.h"
#include "farm/field/BuilderState.h"
#include "farm/field/farmDialogs.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/statistics/CategoryMetagame.h"
#include "farm/model/tasks/FarmTaskManagerModule.h"
#include "farm/model/user/FarmUser.h"
#include "flow/ArrowController.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "player/dialogs/openDialog.h"
#include "player/tasks/TasksManager.h"
#include "player/triggers/TriggerManager.h"
#include "player/user/User.h"
#include "shell/dialogs/DialogEvent.h"
#include "ui/dialogs/DialogManager.h"
#include "widgets/farm/CursorToolController.h"
#include "widgets/farm/UIMessage.h"

namespace game::dialogs {

using farm::CategoryMetagame;
using farm::FarmGameEvent;
using farm::FarmUser;

const ClassInfo& DovizudivCowshedDialog::info() {
    using Self = DovizudivCowshedDialog;
    static const ClassInfo info = ClassInfo::of<Self, DialogWindowScenery>("dialogs.DovizudivCowshedDialog")
                                      .bind(&Self::_itemsContainer, "PopupCanvas.ItemsContainer")
                                      .bind(&Self::_panelStars, "PopupCanvas.PanelStars")
                                      .bind(&Self::_panelCoins, "PopupCanvas.PanelAddCoins")
                                      .bind(&Self::_feedBlock, "PopupCanvas.FeedBlock")
                                      .bind(&Self::_feedIcon, "PopupCanvas.FeedBlock.CoinsContainer")
                                      .bind(&Self::_buttonUpgrade, "PopupCanvas.ButtonUpgrade");
    return info;
}

void DovizudivCowshedDialog::initialize() {
    _cowshed = std::dynamic_pointer_cast<farm::DiderCowshed>(params(farm::COWSHED_DIALOG).build);
    if (!_cowshed) {
        throw std::logic_error("The cowshed dialog was opened without a cowshed");
    }
    DovizudivRequiredBaseDialog::initialize();
    setTfText("PopupCanvas.tfTitle.tfTitle", services::T::text(_cowshed->info().tag + "_dialog_title"));
    translate("FeedBlock.tfTitle", "drag");
    _feedBlock->initTouch(true);
    _buttonUpgrade->updateLevel(*_cowshed);
    onClick("ButtonUpgrade", "UpgradeClick", [this] {
        if (_cowshed->disposed() || _cowshed->uiUpgradeClick()) {
            close();
        }
    });

    _animalsFactoryDO = farm::FarmGameConfig::instance().buildingInfo.getAllWithParentID(_cowshed->info().tag);
    // AnimalTile takes the first contract in its constructor with at(0), which throws on an empty
    // list. Sorting by name then fixes the order in which updateTiles() reveals the animals.
    std::erase_if(_animalsFactoryDO, [](const farm::BuildingDO* animal) { return animal->contracts.empty(); });
    std::ranges::sort(_animalsFactoryDO, {}, &farm::BuildingDO::name);
    updateTiles();
    placeTiles(false);
    _feedIcon->targetSize(150, 150);
    // The tiles must exist by now: chooseFeed(), called in here, picks one of them, and the
    // inactivity hint needs its feed and animal.
    updateCounts();
    _inactiveHint = make<farm::DovizudivInactiveHint>(*this, ProductionHints::SHOWS_PER_DIALOG);

    addEventListener(display::TouchEvent::TOUCH, {this, &DovizudivCowshedDialog::touchHandler});
    // A reply may change many entities; the dialog follows once, in the next frame.
    for (const char* const type : {FarmGameEvent::EN_CREATED, FarmGameEvent::EN_UPDATED}) {
        _listening.push_back(on(FarmUser::instance(), type, [this](events::Event&) {
            tween::Delayed::killCallsTo(this, &DovizudivCowshedDialog::onEntitiesChanged);
            tween::Delayed::call(0, this, &DovizudivCowshedDialog::onEntitiesChanged);
        }));
    }
    for (const char* const type :
         {FarmGameEvent::INVENTORY_UPDATED, FarmGameEvent::FARM_MONEY_CHANGED, FarmGameEvent::FARM_STARS_CHANGED}) {
        _listening.push_back(on(FarmUser::instance(), type, [this](events::Event&) { updateCounts(); }));
    }
    const auto isBusy = [](const Ref<AnimalTile>& tile) {
        return tile->haveFactory() && !tile->getFactory()->params.contracts.empty();
    };
    // Decided once, at opening: idle players get the hint when they own the first animal and no
    // shown animal has a contract. After a first purchase onEntitiesChanged() asks for the hint
    // itself, or leaves that to endTaskFlow().
    if (hasFirstAnimal() && std::ranges::none_of(_tiles, isBusy)) {
        _listening.push_back(on(eventDispatcher(), farm::BuilderState::GAMESTATE_INACTIVE,
                                [this](events::Event&) { metagameStateInactiveHandler(); }));
    }
    _listening.push_back(
        on(eventDispatcher(), farm::BuilderState::GAMESTATE_ACTIVE, [this](events::Event&) { _inactiveHint->hide(); }));
}

// The listener lasts as long as the returned hold, so callers keep it in _listening or
// _awaitingTask, which stop() clears.
Hold DovizudivCowshedDialog::on(events::EventDispatcher& source, std::string_view type,
                                std::function<void(events::Event&)> handler) {
    return source.listen(type, events::Listener::closure(this, std::move(handler)));
}

void DovizudivCowshedDialog::completeTweenOpen() {
    DovizudivRequiredBaseDialog::completeTweenOpen();
    if (needsArrow()) {
        highlightProduct();
    }
}

void DovizudivCowshedDialog::onPostResize(int /*width*/, int /*height*/) {
    // The hint is null before initialize() has come that far and again after stop(), so a resize
    // at those times changes nothing here.
    if (!_inactiveHint) {
        return;
    }
    _inactiveHint->hide();
    // Placed without animation, because highlightProduct() measures the tiles right after and has
    // to find them at their final places.
    placeTiles(false);
    if (_armatureArrow) {
        removeArrow();
        highlightProduct();
    }
}

void DovizudivCowshedDialog::close() {
    stop();
    DovizudivRequiredBaseDialog::close();
}

// Can run more than once. The delayed calls must be killed along with the listeners, because
// onEntitiesChanged() uses the hint without a check, and the hint is gone afterwards.
void DovizudivCowshedDialog::stop() {
    _listening.clear();
    _awaitingTask.clear();
    tween::Delayed::killCallsTo(this, &DovizudivCowshedDialog::onEntitiesChanged);
    tween::Delayed::killCallsTo(this, &DovizudivCowshedDialog::openTasks);
    stopFeed();
    removeArrow();
    if (const auto hint = std::exchange(_inactiveHint, nullptr)) {
        hint->dispose();
    }
}

// The stalls.

/// Shows the tiles up to the first animal for sale. If that is the very first animal, the second one is shown too.
void DovizudivCowshedDialog::updateTiles() {
    // With no animal owned, tile 0 is for sale and tile 1 follows with prevIsBuy set, so it offers
    // no money button; then the loop ends. With just the first one owned, tile 1 gets prevIsBuy as
    // false, can be sold for farm money and is the last one shown.
    bool prevIsBuy = false;
    for (size_t i = 0; i < _animalsFactoryDO.size(); ++i) {
        if (i == _tiles.size()) {
            addTile(*_animalsFactoryDO[i]);
        }
        _tiles[i]->updateView(prevIsBuy);
        if (!_tiles[i]->haveFactory()) {
            prevIsBuy = true;
            if (i > 0) {
                break;
            }
        }
    }
    // Stars are shown until the first animal is there. Farm money takes their place while a later
    // animal is for sale, and neither is shown when all are owned.
    _panelStars->setVisible(!hasFirstAnimal());
    _panelCoins->setVisible(prevIsBuy && hasFirstAnimal());
    _feedBlock->setVisible(findTile(&AnimalTile::haveFactory) != nullptr);
}

void DovizudivCowshedDialog::addTile(const farm::BuildingDO& animal) {
    AnimalTile* const tile = _tiles.emplace_back(make<AnimalTile>(animal, _boostHintHelper)).get();
    _itemsContainer->addChild(refTo(tile));
    tile->setFlyTargets(*_panelCoins, *_panelStars);
    const auto when = [&](const display::EventType& type, auto action) {
        tile->addEventListener(type, display::Listener::closure(this, [action](display::Event&) { action(); }));
    };
    when(AnimalTile::COLLECT_CLICK, [this] { removeArrow(); });
    when(AnimalTile::BUY_CLICK, [this] {
        removeArrow();
        _inactiveHint->hide();
    });
    when(AnimalTile::CONTRACT_CLICK, [this, tile] {
        CategoryMetagame::trackDialog("AnimalClick");
        // The other bubbles are closed first, so at most one is open.
        hideHints();
        _itemsContainer->addChild(refTo(tile));  // its bubble lies over the neighbours
        tile->showHint();
    });
}

/// Centres the tiles in one row, or in a tall window in rows of two.
void DovizudivCowshedDialog::placeTiles(bool animate) {
    // At least one column, so that an empty dialog doesn't divide by zero.
    const size_t columns = std::max<size_t>(isPortraitTemplate() ? 2 : _tiles.size(), 1);
    const size_t rows = (_tiles.size() + columns - 1) / columns;
    const float step = isPortraitTemplate() ? 249 : 234;
    for (size_t i = 0; i < _tiles.size(); ++i) {
        AnimalTile& tile = *_tiles[i];
        const size_t row = i / columns;
        // Centred around x = 0, with the tile in the middle of its step. For 3 tiles of width 200
        // in one row, the first is at -1.5 * 234 + 17 = -334, the second at -100 and the third at
        // 134.
        const float x = (static_cast<float>(i % columns) - static_cast<float>(columns) / 2) * step +
                        (step - tile.tileBounds.width) / 2;
        const float y = (static_cast<float>(row) - static_cast<float>(rows) / 2) * tile.tileBounds.height;
        // A move still under way would pull the tile to its old place. The alpha in the new move
        // fades in the tile that onEntitiesChanged() has made transparent.
        tween::Tweens::killTweensOf(&tile);
        tween::Tween move = tween::to(&tile, 0.3, {{display::X, x}, {display::Y, y}, {display::ALPHA, 1}});
        if (!animate) {
            move.finish();
        }
    }
}

void DovizudivCowshedDialog::updateCounts() {
    const FarmUser& user = FarmUser::instance();
    setTfText("PopupCanvas.PanelAddCoins.tfCoinsCount", std::to_string(user.farmMoney()));
    setTfText("PopupCanvas.PanelStars.tfCount", std::to_string(user.farmStars()));
    for (const Ref<AnimalTile>& tile : _tiles) {
        tile->updateFeedCount();
    }
    chooseFeed();
    if (_feedTile) {
        setTfText("PopupCanvas.FeedBlock.tfCount",
                  std::to_string(user.inventory().getCountName(_feedTile->feedName())));
    }
}

/// Shows the feed of the first hungry animal that can be fed, else of the first hungry one, else of the first animal.
/// It doesn't change during a drag.
void DovizudivCowshedDialog::chooseFeed() {
    // The drag's cursor shows the feed of _feedTile, and dragOver() compares with it, so the
    // choice must stay the same until the drag ends.
    if (_feeding || _tiles.empty()) {
        return;
    }
    AnimalTile* next = findTile(&AnimalTile::isHungryWithFeed);
    if (!next) {
        next = findTile(&AnimalTile::availableAnimal);
    }
    if (!next) {
        next = _tiles.front().get();
    }
    if (std::exchange(_feedTile, next) != next) {
        _feedIcon->updateByName(next->feedName());
    }
}

AnimalTile* DovizudivCowshedDialog::findTile(bool (AnimalTile::*test)() const) const {
    const auto found = std::ranges::find_if(_tiles, test);
    return found == _tiles.end() ? nullptr : found->get();
}

display::DisplayObject* DovizudivCowshedDialog::getFlyTarget(const farm::FarmBuilding& animal) {
    const auto found = std::ranges::find(_tiles, &animal, [](const auto& tile) { return tile->getFactory().get(); });
    return found == _tiles.end() ? nullptr : &(*found)->getAnimalDisplay();
}

void DovizudivCowshedDialog::onEntitiesChanged() {
    const size_t tilesBefore = _tiles.size();
    const bool hadFirstAnimal = hasFirstAnimal();
    updateTiles();
    updateCounts();
    _inactiveHint->hide();
    // The new tile starts transparent and fades in while the others slide to make room.
    if (_tiles.size() > tilesBefore) {
        _tiles.back()->setAlpha(0);
        placeTiles(true);
    }
    // Goes on only in the update that brings the first animal.
    if (hadFirstAnimal || !hasFirstAnimal()) {
        return;
    }
    if (player::User::instance()
            .tasks()
            .getModule<farm::FarmTaskManagerModule>()
            ->getActiveTasksForEntity(_tiles.front()->animalDO)
            .empty()) {
        metagameStateInactiveHandler();
        arrowToFeed();
    } else {
        // The dialog takes no touches until endTaskFlow() turns them on again.
        touchable = false;
        tween::Delayed::call(0.5, this, &DovizudivCowshedDialog::openTasks);
    }
}

/// The first animal has fulfilled a task, which the player is shown before going on here.
void DovizudivCowshedDialog::openTasks() {
    // Listening starts before the dialog is opened, so that a close during the opening isn't
    // missed.
    _awaitingTask.push_back(player::TriggerManager::getInstance().listen(player::TriggerEvent::TRIGGER,
                                                                         {this, &DovizudivCowshedDialog::onTrigger}));
    _awaitingTask.push_back(
        on(eventDispatcher(), shell::DialogEvent::CLOSE_DIALOG, [this](events::Event&) { endTaskFlow(); }));
    player::openDialog(farm::META_MAIN_DIALOG, nullptr, {.top = true});
    endTaskFlow();  // the request may have been refused
}

void DovizudivCowshedDialog::onTrigger(player::TriggerEvent& event) {
    if (event.trigger == "taskFinished") {
        _dialogManager->closeWindow(farm::META_MAIN_DIALOG.id);
    }
}

void DovizudivCowshedDialog::endTaskFlow() {
    // The close of another dialog can lead here too, so the window is looked up again, and nothing
    // happens while it is still there. The same check covers a request that was refused: without
    // the window the flow goes on at once.
    if (!closed() && !_dialogManager->hasWindow(farm::META_MAIN_DIALOG.id)) {
        _awaitingTask.clear();
        touchable = true;
        arrowToFeed();
        metagameStateInactiveHandler();
    }
}

// Feeding.

void DovizudivCowshedDialog::touchHandler(display::TouchEvent& event) {
    // A drag takes over the whole dialog: touches that would close bubbles or start a second drag
    // aren't looked at. The touch is null when the event has none here, and that counts as a drop.
    if (_feeding) {
        onTouchTile(event.getTouch(this));
        return;
    }
    // A touch on an open bubble must leave it open, or its speed-up button would vanish under the
    // finger.
    const auto isOnHint = [&](const Ref<AnimalTile>& tile) { return event.getTouch(&tile->hint()) != nullptr; };
    if (event.getTouch(this, display::TouchPhase::BEGAN) && std::ranges::none_of(_tiles, isOnHint)) {
        hideHints();
    }
    if (const display::Touch* const touch = event.getTouch(_feedBlock, display::TouchPhase::BEGAN)) {
        feedClickHandler({touch->globalX(), touch->globalY()});
    }
}

void DovizudivCowshedDialog::feedClickHandler(Point stagePoint) {
    CategoryMetagame::trackDialog("FeedClick");
    if (!findTile(&AnimalTile::availableAnimal)) {
        widgets::UIMessage::show(services::T::domainText("builder", "no_animal"), stagePoint);
        return;
    }
    // Chooses the feed again before _feeding is set, because chooseFeed() does nothing afterwards.
    // As some animal can be fed, _feedTile is now a hungry one.
    updateCounts();
    widgets::CursorToolController::getInstance().setCursorByUrl(
        assets::DovizudivCoreLoader::getSmallIconUrl(_feedTile->feedName()), stagePoint);
    _feeding = true;
    CategoryMetagame::trackDialog("DragStart");
    arrowToAnimal(_feedTile);
}

void DovizudivCowshedDialog::onTouchTile(const display::Touch* touch) {
    const bool isDropped = !touch || touch->phase() == display::TouchPhase::ENDED;
    for (const Ref<AnimalTile>& tile : _tiles) {
        // Asked again for each tile, because dragOver() ends the drag when a contract can't be
        // started.
        if (touch && _feeding) {
            dragOver(*tile, *touch, isDropped);
        }
    }
    if (isDropped && _feeding) {
        stopFeed();
        if (findTile(&AnimalTile::availableAnimal)) {
            arrowToFeed();
            CategoryMetagame::trackDialog("DragFail");
        }
    }
    if (!_feeding) {
        updateCounts();
    }
}

void DovizudivCowshedDialog::dragOver(AnimalTile& tile, const display::Touch& touch, bool isDropped) {
    const Point place = touch.getLocation(&tile);
    if (!tile.tileBounds.contains(place) || !tile.availableAnimal()) {
        return;
    }
    // While the finger moves, a tile with the dragged feed is meant, and one with another feed
    // counts only if the player has what it costs; otherwise merely passing over it would open a
    // dialog. A drop means the tile under it, whatever it eats.
    const bool isMeant = isDropped || tile.feedName() == _feedTile->feedName();
    if (!isMeant && !tile.hasFeed()) {
        return;
    }
    CategoryMetagame::trackDialog("DragSuccess");
    ProductionHints::getInstance().userKnowsHowToFeed = true;
    removeArrow();
    // A success leaves _feeding set, so one sweep can feed several animals.
    if (!tile.tryStartContract()) {
        widgets::UIMessage::show(services::T::domainText("builder", "no_resources"), place, &tile);
        stopFeed();
    }
}

void DovizudivCowshedDialog::stopFeed() {
    // The cursor is hidden only if this dialog's drag has put it up, so this can be called at any
    // time.
    if (std::exchange(_feeding, false)) {
        widgets::CursorToolController::getInstance().hideCursor();
    }
}

void DovizudivCowshedDialog::hideHints() const {
    for (const Ref<AnimalTile>& tile : _tiles) {
        tile->hint().hideHint();
    }
}

void DovizudivCowshedDialog::metagameStateInactiveHandler() {
    constexpr Point ANIMAL_MIDDLE{0, -90};
    if (_inactiveHint->canShow() && !ProductionHints::getInstance().userKnowsHowToFeed) {
        _inactiveHint->showDragDrop({.dragFrom = refTo(_feedIcon),
                                     .dragTo = refTo(&_feedTile->getAnimalDisplay()),
                                     .toPoint = ANIMAL_MIDDLE,
                                     .hintText = text("inactiveHintText")});
    }
}

// The arrow.

bool DovizudivCowshedDialog::needsArrow() const {
    // The check for tiles also protects tileToPointAt(), which takes the first one without
    // looking.
    return !_tiles.empty() && (!hasFirstAnimal() || !params(farm::COWSHED_DIALOG).highlightProduct.empty());
}

/// The first animal while it is for sale. After that, the one that makes the wanted product, while it is for sale or
/// has the product ready; or any that has something ready, where no shown animal makes it. Null for none of these.
AnimalTile* DovizudivCowshedDialog::tileToPointAt() const {
    if (!hasFirstAnimal()) {
        return _tiles.front().get();
    }
    const auto maker = std::ranges::find(_tiles, params(farm::COWSHED_DIALOG).highlightProduct,
                                         [](const auto& tile) { return tile->contract.produceRewardItem.itemName; });
    if (maker == _tiles.end()) {
        return findTile(&AnimalTile::isCompleted);
    }
    // An animal that is owned but has no product ready gives null, so that highlightProduct()
    // turns to the feed instead.
    return (*maker)->haveFactory() && !(*maker)->isCompleted() ? nullptr : maker->get();
}

/// Points at that tile, else at the feed for a hungry animal.
void DovizudivCowshedDialog::highlightProduct() {
    AnimalTile* const target = tileToPointAt();
    if (!target && !findTile(&AnimalTile::availableAnimal)) {
        return;
    }
    _armatureArrow = flow::ArrowController::createArrow();
    if (!_armatureArrow) {
        return;
    }
    // Lets touches through to the tile or the feed beneath the arrow.
    _armatureArrow->touchable = false;
    addChild(_armatureArrow);
    _arrowShown = flow::ArrowController::instance().addShow(this);
    // Both functions move an existing arrow and do nothing without one, so it has to be created
    // first.
    target ? arrowToAnimal(target) : arrowToFeed();
}

void DovizudivCowshedDialog::arrowToAnimal(AnimalTile* tile) {
    if (_armatureArrow) {
        const Rectangle bounds = tile->getTileHighlight().getBounds(this);
        // Half a turn, at the middle of the lower edge: with x = 100 and a width of 60 the arrow
        // stands at 130.
        _armatureArrow->setRotation(std::numbers::pi_v<float>);
        _armatureArrow->setX(bounds.x + bounds.width / 2);
        _armatureArrow->setY(bounds.bottom());
    }
}

void DovizudivCowshedDialog::arrowToFeed() {
    if (_armatureArrow) {
        const Rectangle bounds = _feedBlock->getBounds(this);
        _armatureArrow->setRotation(-std::numbers::pi_v<float> / 2);
        _armatureArrow->setX(bounds.x);
        _armatureArrow->setY(bounds.y + bounds.height / 2);
    }
}

void DovizudivCowshedDialog::removeArrow() {
    if (const Ref<DisplayObject> arrow = std::exchange(_armatureArrow, nullptr)) {
        arrow->removeFromParent(true);
    }
    _arrowShown.release();
}

}  // namespace game::dialogs
