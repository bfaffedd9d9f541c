/*
 * Runs one stall: it shows the animal's state, sells the animal, starts its contract and collects
 * the product. updateView() takes over the state of the player's farm, and updateTime(), called by
 * the ticker and by updateView(), turns it into an animation frame. updateFrame() plays a frame
 * when its name changes, and puts up or takes down the product's bubble. A tap on a finished
 * animal runs playCollect(), resultCollectComplete() and, once the animal is unlocked,
 * endCollecting(). Meanwhile touchable is false, which blocks further taps and keeps updateFrame()
 * from changing the bubble.
 */
#include "dialogs/farm/production/AnimalTile.h"

#include <fmt/format.h>

#include "assets/libraries/AssetManager.h"
#include "display/tree/TouchEvent.h"
#include "display/tree/TouchPhase.h"
#include "farm/field/BuilderField.h"
#include "farm/field/BuilderState.h"
#include "farm/field/objects/selectors.h"
#include "farm/model/FactoryEvent.h"
#include "farm/model/commands/BuildingCommands.h"
#include "farm/model/statistics/FarmSessionManagerModule.h"
#include "farm/model/user/FarmUser.h"
#include "net/ApiConnector.h"
#include "platform/tween/Delayed.h"
#include "player/dialogs/openDialog.h"
#include "player/rewards/RewardManager.h"
#include "services/text/T.h"
#include "shell/Ticker.h"
#include "ui/elements/whenClicked.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

using farm::FarmAction;
using farm::FarmUser;
using player::RewardManager;

namespace {

constexpr const char* BOOST_HINT_TAG = "cowshed";

/// The animation of a stall; null outside the farm, because the farm's library contains it.
Ref<animation::SkeletalAnimationClip> createStallClip(const std::string& name) {
    const auto library = assets::AssetManager::getByName("metaCommon");
    return library ? library->createSkeletalAnimationClip(name) : nullptr;
}

int priceOfAnimal(const farm::BuildingDO& animal, std::string_view currency) {
    return RewardManager::getRequirementQuantity(animal.reward, FarmAction::CREATE, currency);
}

/// Doesn't use the tile, so that a purchase whose price has flown is made even when the dialog has gone.
void sendAnimalPurchase(const farm::BuildingDO& animal) {
    farm::FarmSessionManagerModule::getInstance().farmMoneySpentDetails(animal.name,
                                                                        priceOfAnimal(animal, "farmMoney"));
    // The reply's closure shares the hold, so the invisible wait screen outlasts this function and
    // goes when the reply arrives.
    const auto waitScreen = std::make_shared<Hold>(player::holdWaitScreen(shell::WaitScreen::Invisible));
    net::ApiConnector::getInstance().call(
        make<farm::MethodBuildStart>(std::nullopt, animal),
        net::ReplyCallback::closure(&FarmUser::instance(), [waitScreen](const Value&) { waitScreen->release(); }));
}

}  // namespace

const ClassInfo& AnimalTile::info() {
    static const ClassInfo info = ClassInfo::of<AnimalTile, UIScrollableItem>("dialogs.AnimalTile")
                                      .bind(&AnimalTile::_iconContainer, "CoinsContainer")
                                      .bind(&AnimalTile::_resultContainer, "ResultContainer")
                                      .bind(&AnimalTile::_feedIcon, "FeedCount.ContainerImage")
                                      .bind(&AnimalTile::_buttonBuy, "ButtonBuy")
                                      .bind(&AnimalTile::_buttonBuyStar, "ButtonBuyStar")
                                      .bind(&AnimalTile::_animalHint, "hint")
                                      .bind(&AnimalTile::_hintBoost, "IconMapSpeedUp");
    return info;
}

void AnimalTile::construct() {
    UIScrollableItem::construct();
    build("AnimalsBlock");
    setName(animalDO.tag);
    setTfText("tfTitle", services::T::text(animalDO.title));
    _feedIcon->targetSize(54, 54);
    _feedIcon->updateByName(feedName());
    _hintBoost->setVisible(false);
    _animation = createStallClip("animation_" + contract.icon);
    if (_animation) {
        _iconContainer->addChild(_animation);
    }
    for (ui::UIButton* const button : {_buttonBuy, _buttonBuyStar}) {
        ui::whenClicked(this, button, [this] { buyClickHandler(); });
    }
    addEventListener(display::TouchEvent::TOUCH, {this, &AnimalTile::touchHandler});
    _listening.push_back(shell::Ticker::getInstance().listenSec1({this, &AnimalTile::updateTime}));
    _listening.push_back(
        FarmUser::instance().listen(farm::FactoryEvent::CONTRACT_BOOSTED, {this, &AnimalTile::contractBoostedHanfler}));
}

void AnimalTile::updateView(bool prevIsBuy) {
    _factory = FarmUser::instance().getFarmBuildingByName(animalDO.name);
    const int money = priceOfAnimal(animalDO, "farmMoney");
    // A price of at least 1 in farm money means the money button, anything less the star button.
    // prevIsBuy takes away the money button but not the star button: at 300 farm money after an
    // unsold tile, neither is shown.
    _buttonBuy->setVisible(!_factory && money >= 1 && !prevIsBuy);
    _buttonBuy->setTfText("tfPrice", std::to_string(money));
    _buttonBuyStar->setVisible(!_factory && money < 1);
    _buttonBuyStar->setTfText("tfPrice", std::to_string(priceOfAnimal(animalDO, "farmStars")));
    getElement("FeedCount")->setVisible(haveFactory());
    updateFeedCount();
    // Lets updateTime() look at the new state at once, even while an animation still plays. The
    // buttons have to be set by then, because updateFrame() picks the look of a locked stall by
    // the star button.
    _pauseUpdate = 0;
    updateTime(0);
}

std::string AnimalTile::feedName() const {
    for (const player::RewardItem& cost : contract.reward.items(FarmAction::CREATE)) {
        // With costs of farm level 3 and 2 hay, in this order, the result is hay. A contract that
        // asks for nothing but the level gives an empty name.
        if (cost.itemName != player::RewardNames::FARM_LEVEL) {
            return cost.itemName;
        }
    }
    return {};
}

void AnimalTile::updateFeedCount() {
    setTfText("FeedCount.tfCount", std::to_string(FarmUser::instance().inventory().getCountName(feedName())));
}

void AnimalTile::setFlyTargets(DisplayObject& panelCoins, DisplayObject& panelStars) {
    _panelCoins = refTo(&panelCoins);
    _panelStars = refTo(&panelStars);
}

Ref<farm::FactoryBase> AnimalTile::getFactoryBuilding() const {
    const farm::BuilderField* const field = _factory ? farm::BuilderField::instance() : nullptr;
    return field ? field->getObjectAs<farm::FactoryBase>(farm::NameSelector{animalDO.name}) : nullptr;
}

bool AnimalTile::availableAnimal() const {
    const Ref<farm::FactoryBase> animal = getFactoryBuilding();
    return animal && !animal->isContract() && !animal->isLocked();
}

bool AnimalTile::hasFeed() const {
    return RewardManager::getInstance().checkRewardRequirements(contract.reward, FarmAction::CREATE, nullptr, false);
}

bool AnimalTile::tryStartContract() const {
    const Ref<farm::FactoryBase> animal = getFactoryBuilding();
    return animal && animal->tryStartContract(contract);
}

display::DisplayObject& AnimalTile::getTileHighlight() {
    if (_buttonBuy->visible() || _buttonBuyStar->visible()) {
        return _buttonBuy->visible() ? *_buttonBuy : *_buttonBuyStar;
    }
    return _result ? *_resultContainer : *_iconContainer;
}

// The animation.

void AnimalTile::updateTime(float milliseconds) {
    // After a collect request the stall waits here until the animal is unlocked or has gone from
    // the field. Until then the bubble isn't removed and taps are ignored.
    if (const Ref<farm::FactoryBase> animal = _isCollectSent ? getFactoryBuilding() : nullptr;
        _isCollectSent && (!animal || !animal->isLocked())) {
        endCollecting();
    }
    if (_pauseUpdate <= 0) {
        updateFrame();
    }
    _pauseUpdate -= milliseconds;  // the pause is in seconds, so it lasts for one tick
    _animalHint->updateTime();
    _hintBoost->setVisible(isHintVisible());
}

std::string AnimalTile::eatingFrame(float length, float timeLeft, float previousTimeLeft) {
    constexpr int STAGES = 4;
    constexpr float STAGE_PERCENT = 25;
    // The frame is finish if time was left at the last look, and happy if the contract was done by
    // then.
    if (timeLeft <= 0) {
        return previousTimeLeft > 0 ? "finish" : "happy";
    }
    const auto progressAt = [length](float left) { return length > 0 ? 100 - left / length * 100 : 100; };
    const int stage = std::clamp(toInt(progressAt(timeLeft) / STAGE_PERCENT), 0, STAGES - 1);
    // A stage opens with its own animation if the last look wasn't beyond its beginning. With a
    // length of 100 and 70 left, 30 percent has passed, which is stage 1; if 80 were left before,
    // 20 is not above 25 and the result is start_food2. At the next look, with 69 left, 30 is
    // above 25 and it is food2.
    const bool isJustEntered = progressAt(previousTimeLeft) <= static_cast<float>(stage) * STAGE_PERCENT;
    return fmt::format("{}{}", isJustEntered ? "start_food" : "food", stage + 1);
}

// Not a plain getter: it stores the contract count and the time left, with which the next call
// compares. A second call for the same update could turn finish into happy and skip the start of a
// stage.
std::string AnimalTile::getFrame() {
    if (!_factory) {
        return "locked";
    }
    const std::vector<farm::Contract>& contracts = _factory->params.contracts;
    // True only when the last look found no contract. Before the first look the count is -1, so an
    // animal that already eats when the dialog opens isn't shown as just fed.
    const bool wasHungry = std::exchange(_contractsCount, static_cast<int>(contracts.size())) == 0;
    if (contracts.empty()) {
        return "idle";
    }
    const auto length = static_cast<float>(contracts.front().getStageLengthWEffects());
    // A new contract is measured from its full length, which gives start_food1 in the first
    // quarter, instead of from the time left over from the previous contract.
    const float previous = wasHungry ? length : _timeRemain;
    _timeRemain = contracts.front().completed() ? 0 : contracts.front().timeLeft();
    return eatingFrame(length, _timeRemain, previous);
}

void AnimalTile::updateFrame() {
    const std::string frame = getFrame();
    if (std::exchange(_frame, frame) == frame) {
        return;
    }
    if (_animation) {
        // An animal sold for stars poses as idle though it isn't owned: the idle animation is
        // applied at its first moment and then halted. Other stalls without an animal play locked.
        const bool isOnShow = frame == "locked" && _buttonBuyStar->visible();
        _animation->gotoAndPlay(isOnShow ? "idle" : frame);
        _pauseUpdate = _animation->totalTime();
        if (isOnShow) {
            _animation->advanceTime(0);
            _animation->stop();
        }
    }
    // During a collect touchable is false, and the bubble is left to play its own ending until
    // endCollecting() removes it.
    if (frame == "finish" || frame == "happy") {
        createAnimationResult();
    } else if (touchable) {
        removeResult();
    }
    if (frame == "start_food1") {
        _boostHintHelper.startedContract(_factory->id);
    }
}

// The speed-up.

bool AnimalTile::isHintVisible() const {
    const Ref<farm::FactoryBase> animal = _animalHint->visible() ? nullptr : getFactoryBuilding();
    if (!animal || !animal->activeContract()) {
        return false;
    }
    // With a stage length of 60 and 45 left, 15 has elapsed.
    const int elapsed = animal->activeContract()->getStageLengthWEffects() - animal->contractTimeRemain();
    return _boostHintHelper.availableBoostShow(BOOST_HINT_TAG, animal->id(), static_cast<float>(elapsed),
                                               _hintBoost->visible());
}

void AnimalTile::showHint() {
    _animalHint->showHint(getFactoryBuilding());
    _hintBoost->setVisible(false);
}

void AnimalTile::contractBoostedHanfler(events::Event& /*event*/) {
    farm::BoostHintUIHelper::contractBoosted(BOOST_HINT_TAG);
    _animalHint->updateTime();
}

// The product.

void AnimalTile::createAnimationResult() {
    if (_result || !touchable) {
        return;
    }
    _result = createStallClip("animalProducts");
    if (!_result) {
        return;
    }
    _resultContainer->addChild(_result);
    _result->gotoAndPlay("start", 1, {this, &AnimalTile::playIdleResult});
    if (const Ref<DisplayObjectContainer> slot = _result->getBoneSlot("ContainerImage")) {
        const auto product = make<widgets::MetagameIconConinater>();
        product->targetSize(150, 150);
        product->updateByName(contract.produceRewardItem.itemName);
        slot->addChild(product);
    }
}

void AnimalTile::removeResult() {
    if (const auto bubble = std::exchange(_result, nullptr)) {
        bubble->removeFromParent(true);
    }
}

void AnimalTile::touchHandler(display::TouchEvent& event) {
    const auto beganOn = [&event](const DisplayObject* target) {
        return event.getTouch(target, display::TouchPhase::BEGAN) != nullptr;
    };
    // A touch on the speed-up bubble belongs to its own button and must neither collect nor reopen
    // it.
    const Ref<farm::FactoryBase> animal = beganOn(this) && !beganOn(_animalHint) ? getFactoryBuilding() : nullptr;
    if (animal && animal->isContractFinished(0)) {
        // Sent even when the inventory is full; in that case nothing is collected and the bubble
        // stays.
        dispatchEventWith(COLLECT_CLICK);
        if (animal->inventoryHasPlace()) {
            playCollect();
        }
    } else if (animal && animal->isContract()) {
        // The dialog's touch handler closes the bubbles at a new touch. If this event still
        // reached it, the bubble that CONTRACT_CLICK opens would be closed by the same tap.
        event.stopImmediatePropagation();
        dispatchEventWith(CONTRACT_CLICK);
    }
}

void AnimalTile::playCollect() {
    touchable = false;
    if (_result) {
        _result->gotoAndPlay("collect", 1);
    }
    tween::Delayed::call(0.2, this, &AnimalTile::resultCollectComplete);
}

void AnimalTile::resultCollectComplete() {
    const Ref<farm::FactoryBase> animal = getFactoryBuilding();
    // If finishContract() refuses, the stall is freed at once; otherwise updateTime() frees it
    // when the animal is unlocked.
    _isCollectSent = animal && animal->finishContract(0);
    if (!_isCollectSent) {
        endCollecting();
    }
}

/// Where the product wasn't collected after all, its bubble comes back.
void AnimalTile::endCollecting() {
    _isCollectSent = false;
    // updateFrame() below can put the bubble back only while touchable is true, and the cleared
    // name makes it act even if the frame is the same as before.
    touchable = true;
    removeResult();
    _frame.clear();
    updateFrame();
}

// Buying the animal.

void AnimalTile::buyClickHandler() {
    farm::BuilderState* const state = farm::BuilderState::instance();
    if (!RewardManager::getInstance().checkRewardRequirements(animalDO.reward, FarmAction::CREATE) ||
        (state && state->showLockDialog(animalDO.requirements))) {
        return;
    }
    const bool isForStars = RewardManager::existRequirement(animalDO.reward, FarmAction::CREATE, "farmStars");
    const char* const currency = isForStars ? "farmStars" : "farmMoney";
    const widgets::RewardAnimationData price{.name = currency,
                                             .count = priceOfAnimal(animalDO, currency),
                                             .startDisplayObject = (isForStars ? _panelStars : _panelCoins).lock(),
                                             .endDisplayObject = refTo(isForStars ? _buttonBuyStar : _buttonBuy),
                                             .negative = true};
    // The request leaves when the price has landed, whereas BUY_CLICK goes out at once, so a
    // listener can't take that event to mean that the animal is owned.
    const auto purchase =
        Delegate<void()>::closure(&FarmUser::instance(), [&animal = animalDO] { sendAnimalPurchase(animal); });
    widgets::RewardEffectsLayer::getInstance().showRewards({price}, {.onComplete = purchase});
    dispatchEventWith(BUY_CLICK);
}

}  // namespace game::dialogs
