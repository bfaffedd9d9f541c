/*
 * Runs the show in which rewards fly to the panels that count them, and shows balance panels over
 * dialogs between shows. showRewards() chooses a template, freezes the counts and calls launch()
 * for each reward, which finds a target, fades in its panel and starts the flight; land() then
 * updates that panel. complete() ends the show, calls the waiting callbacks and goes back to
 * rest(). _isShowing decides who controls the panels: while it is set, requests from
 * showCoinsAndLifes() are only stored. The farm's methods turn its costs and gains into such
 * shows.
 */
#include "widgets/rewards/RewardEffectsLayer.h"

#include <algorithm>

#include "display/tree/tweenProperties.h"
#include "farm/model/config/FarmGameConfig.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "player/dialogs/openDialog.h"
#include "player/rewards/RewardData.h"
#include "player/rewards/RewardManager.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/dialogs/DialogEvent.h"
#include "shell/layout/ApplicationLayers.h"
#include "shell/states/StateIds.h"
#include "ui/dialogs/DialogManager.h"
#include "widgets/farm/UIMessage.h"
#include "widgets/menu/UIMetagameButton.h"
#include "widgets/panels/CoinsPanel.h"
#include "widgets/panels/LifesPanel.h"
#include "widgets/rewards/RewardBoosterSlots.h"
#include "widgets/rewards/RewardFlights.h"
#include "widgets/rewards/rewardMessage.h"

namespace game::widgets {

using player::RewardNames;
using shell::Repository;
using tween::Delayed;

namespace {

constexpr double PANEL_FADE_SECONDS = 0.5;
/// Seconds between the flights of one farm action.
constexpr double FARM_REWARD_DELAY = 0.05;

/// Any dialog that names no place of its own. The map's panels, which the layer's cover otherwise, are hidden then.
constexpr std::string_view OVER_DIALOG = "dialog";

const char* templateOfPlace(std::string_view place) {
    static constexpr std::pair<std::string_view, const char*> PLACES[] = {
        {OVER_DIALOG, "templateResourcesDialog"},
        {"BoosterShopTemplate", "templateResourcesCoins"},
        {"PopupEventLevelsLoose", "templateResourcesCoins"},
        {"DailyBonusTemplate", "templateResourcesCoins"},
        {"RetryDialog", "templateResourcesWin"},
        {"GameLoseTemplate", "templateResourcesPrefail"},
    };
    // The farm's state outranks the place, even when a dialog is open. Elsewhere a place that
    // isn't in the table gets the same template as an empty one.
    if (Repository::getInstance()->getCurrentStateName() == shell::StateIds::FARM) {
        return "templateMetagameEmpty";
    }
    for (const auto& [dialog, templateName] : PLACES) {
        if (dialog == place) {
            return templateName;
        }
    }
    return "templateResources";
}

/// Some coins fly with the picture of a single one.
bool isCoins(std::string_view rewardName) {
    return rewardName == RewardNames::COINS || rewardName == "coin_one";
}

int storagePlacesOf(const RewardEffectsLayer::Rewards& rewards) {
    int places = 0;
    for (const RewardAnimationData& reward : rewards) {
        // 3 items with a multiplier of 2 take 6 places.
        places += reward.count * farm::FarmGameConfig::instance().getInventorySizeMultiplier(reward.name);
    }
    return places;
}

display::DisplayObject* targetIconOf(display::DisplayObject* panel) {
    // Accepts null, which the cast passes on and which is then returned. A panel that offers no
    // icon is itself the target.
    const auto* const rewardPanel = dynamic_cast<IRewardPanel*>(panel);
    return rewardPanel && rewardPanel->getTargetIcon() ? rewardPanel->getTargetIcon() : panel;
}

display::DisplayObject* findDialogCounter(std::string_view itemName) {
    auto* const dialog = dynamic_cast<ICountingDialog*>(ui::DialogManager::getInstance().currentWindow());
    return dialog ? dialog->counterOf(itemName) : nullptr;
}

/// Whether a dialog lies over the object, on the map or the farm.
bool isUnderDialog(const display::DisplayObject& object) {
    const shell::ApplicationLayers& layers = *shell::ApplicationLayers::getInstance();
    return ui::DialogManager::getInstance().currentWindow() &&
           (layers.gameLayer->contains(&object) || layers.mapLayer->contains(&object));
}

}  // namespace

const ClassInfo& RewardEffectsLayer::info() {
    using enum ClassInfo::Need;
    // Templates may lack the optional panels, so these pointers are tested before use. The
    // boosters' block is required and used without a test.
    static const ClassInfo info = ClassInfo::of<RewardEffectsLayer, UIOrientation>("widgets.RewardEffectsLayer")
                                      .bind(&RewardEffectsLayer::_lifesPanel, "PanelAddLifes", Optional)
                                      .bind(&RewardEffectsLayer::_coinsPanel, "PanelAddCoins", Optional)
                                      .bind(&RewardEffectsLayer::_buttonMetagame, "ButtonMetagame", Optional)
                                      .bind(&RewardEffectsLayer::_boosters, "BoostersBlock");
    return info;
}

RewardEffectsLayer& RewardEffectsLayer::getInstance() {
    return context::AppContext::getOrAdd<RewardEffectsLayer>();
}

void RewardEffectsLayer::construct() {
    UIOrientation::construct();
    setName("RewardEffectsLayer");
    setAtlases(assets::CoreLoaderBase::UI_ATLAS);
    setAutoScale(true);
    // Made before the first layOut(), because onTemplateChanged() adds it as a child.
    _flights = make<RewardFlights>();
    _hearingDialogs =
        eventDispatcher().listen(shell::DialogEvent::OPEN_DIALOG, {this, &RewardEffectsLayer::onDialogOpened});
    layOut({});
}

void RewardEffectsLayer::dispose() {
    _hearingDialogs.release();
    // A Hold that is released later finds its request gone and leaves the layer alone.
    _panelRequests.clear();
    _frozen.release();
    _waitScreen.release();
    UIOrientation::dispose();
}

// The layout.

void RewardEffectsLayer::layOut(std::string_view place) {
    // Calls the base class's onResize() directly: this class's own does nothing while the layer
    // has no parent, and would end a show whose icons are flying.
    _templateName = templateOfPlace(place);
    UIOrientation::onResize();
}

Ref<const ui::TemplateData> RewardEffectsLayer::selectTemplate(double width, double height) const {
    // A square screen counts as landscape, and so does a tall one if the application doesn't
    // support portrait.
    const bool isTall = width < height && shell::ApplicationConfig::getInstance().supportsPortrait;
    return getTemplateData(assets::CoreLoaderBase::UI, _templateName + (isTall ? "_portrait" : "_landscape"));
}

// Which panels exist depends on the template, so their flags and visibility are set here again.
void RewardEffectsLayer::onTemplateChanged() {
    addChild(_flights);
    for (BalancePanel* const panel : std::initializer_list<BalancePanel*>{_lifesPanel, _coinsPanel}) {
        if (panel) {
            panel->isOnRewardLayer = true;
        }
    }
    if (_buttonMetagame) {
        _buttonMetagame->setOnRewardLayer();
        _buttonMetagame->touchable = false;
    }
    resetPanels();
}

void RewardEffectsLayer::onResize() {
    // Off the screen there is nothing to arrange; rest() and showRewards() call layOut() before
    // they add the layer.
    if (parent()) {
        UIOrientation::onResize();
        // The ends of the flights were measured at launch and no longer fit the new layout, so the
        // show ends at once.
        if (_flights->hasIcons()) {
            forceComplete();
        }
    }
}

// Panels over a dialog.

Hold RewardEffectsLayer::showCoinsAndLifes(RewardPanelsOptions options) {
    // Ids only rise, so the last entry is the newest request and the one in force. When its Hold
    // is released, the one before it applies again.
    const int id = ++_lastPanelRequest;
    _panelRequests[id] = std::move(options);
    rest();
    return Hold(this, [this, id] {
        // Nothing is left to erase if dispose() has cleared the requests.
        if (_panelRequests.erase(id) > 0) {
            rest();
        }
    });
}

const RewardPanelsOptions* RewardEffectsLayer::panelRequest() const {
    return _panelRequests.empty() ? nullptr : &_panelRequests.rbegin()->second;
}

bool RewardEffectsLayer::isRequested(const DisplayObject* panel) const {
    const RewardPanelsOptions* const request = panelRequest();
    return request && ((request->lifes && panel == _lifesPanel) || (request->coins && panel == _coinsPanel));
}

/// Hides all of the layer's own panels but those that a dialog has asked for.
void RewardEffectsLayer::resetPanels() {
    for (DisplayObject* const panel :
         std::initializer_list<DisplayObject*>{_lifesPanel, _coinsPanel, _buttonMetagame}) {
        if (panel) {
            // A fade that is still running would overwrite the alpha set next.
            tween::Tweens::killTweensOf(panel);
            panel->setAlpha(1);
            panel->setVisible(isRequested(panel));
        }
    }
    // The add button is shown when there is no request at all.
    if (_lifesPanel) {
        setVisibleIfPresent(_lifesPanel->getElement("ButtonAdd"), !panelRequest() || !panelRequest()->hideAddButtons);
    }
}

/// Between shows the layer is on the screen only for the panels that a dialog has asked for.
void RewardEffectsLayer::rest() {
    // A request made or released during a show takes effect when complete() calls this again.
    if (_isShowing) {
        return;
    }
    _boosters->removeButtons();
    if (const RewardPanelsOptions* const request = panelRequest()) {
        layOut(request->place);
        shell::ApplicationLayers::getInstance()->hintsLayer->addChild(refTo(this));
    } else {
        removeFromParent();
    }
    resetPanels();
    touchable = true;
}

// A show.

void RewardEffectsLayer::showRewards(const Rewards& rewards, const RewardShowOptions& options) {
    // A show that starts during another takes over its end: the earlier complete() is cancelled,
    // and its callbacks wait in _onComplete together with the new one.
    Delayed::killCallsTo(this, &RewardEffectsLayer::complete);
    _isShowing = true;
    _onComplete.push_back(options.onComplete);
    touchable = false;
    if (options.blockUI) {
        _waitScreen = player::holdWaitScreen(shell::WaitScreen::Invisible);
    }
    // Has to come before freezePanels() and launch(), which work with the panels of the new
    // template.
    layOut(placeOfShow(options));
    // The layer is added before the launches, since these measure the ends of the flights relative
    // to it. An empty show neither adds it nor freezes anything.
    if (!rewards.empty()) {
        shell::ApplicationLayers::getInstance()->hintsLayer->addChild(refTo(this));
        freezePanels(rewards, options);
    }

    // With a limit of 5, four rewards get floating texts and five get none. The storage places are
    // summed up front because the storage panel is told the total at the first flight.
    Show show{options.settings, storagePlacesOf(rewards),
              rewards.size() < options.settings.hideFloatingTextIfItemsMoreThan};
    for (const RewardAnimationData& reward : rewards) {
        launch(reward, show);
    }
    for (DisplayObject* const panel : show.fadedIn) {
        _fades.push_back(tween::to(panel, PANEL_FADE_SECONDS, {{display::ALPHA, 0}})
                             .delay(show.totalTime)
                             .ease(tween::Ease::Linear));
    }
    // With completeIfEmpty a show that has faded in no panel completes too.
    if (options.completeIfEmpty || !show.fadedIn.empty()) {
        Delayed::call(show.totalTime, this, &RewardEffectsLayer::complete);
    }
}

/// Panels that stand over a dialog stay where they are, unless the show names another place.
std::string_view RewardEffectsLayer::placeOfShow(const RewardShowOptions& options) const {
    // The order is the show's own place, the newest request, any open dialog, and last the empty
    // place.
    if (!options.place.empty()) {
        return options.place;
    }
    if (const RewardPanelsOptions* const request = panelRequest()) {
        return request->place;
    }
    return ui::DialogManager::getInstance().currentWindow() ? OVER_DIALOG : "";
}

/// The layer's own panels go on showing the counts from before the rewards.
void RewardEffectsLayer::freezePanels(const Rewards& rewards, const RewardShowOptions& options) {
    Repository& repository = *Repository::getInstance();
    if (_frozen) {  // again, for the panels that an earlier landing has released
        repository.dispatchEvent(events::Event(Repository::FREEZE_PANELS, false, false, Repository::BY_REWARD_EFFECT));
    } else {
        _frozen = repository.freezePanels(Repository::BY_REWARD_EFFECT);
    }
    // A reward that is paid at the end isn't in the stock yet, so nothing is subtracted and the
    // booster's button adds it on landing. Otherwise the stock may hold it already: 5 with a
    // reward of 2 is shown as 3 until it lands.
    const bool subtractsFlying = !options.panelsUpdated && !options.paidAtTheEnd;
    _boosters->placeButtons(rewards, subtractsFlying, options.paidAtTheEnd);
    if (_coinsPanel && subtractsFlying) {
        // Rewards of 50 and 20 coins make one correction of -70, whichever of the two coin names
        // they bear.
        int coins = 0;
        for (const RewardAnimationData& reward : rewards) {
            coins += isCoins(reward.name) ? reward.count : 0;
        }
        _coinsPanel->updateCountManual(-coins);
    }
}

display::DisplayObject* RewardEffectsLayer::getTarget(std::string_view name) const {
    // A counter in the top dialog comes first, then the layer's own panel or booster button, then
    // the farm's panel. The metagame button takes what is left, and is null if the template has
    // none.
    if (DisplayObject* const counter = findDialogCounter(name)) {
        return counter;
    }
    DisplayObject* panel = _boosters->getButton(name);
    if (isCoins(name)) {
        panel = _coinsPanel;
    } else if (name == RewardNames::LIFE || name == RewardNames::UNLIMITED_LIVES) {
        panel = _lifesPanel;
    }
    if (!panel && _farmPanels) {
        panel = _farmPanels->getPanel(name);
    }
    return panel ? panel : _buttonMetagame;
}

void RewardEffectsLayer::launch(const RewardAnimationData& reward, Show& show) {
    DisplayObject* const panel = getTarget(reward.name);
    DisplayObject* const start = reward.startDisplayObject ? reward.startDisplayObject.get() : panel;
    DisplayObject* const end = reward.endDisplayObject ? reward.endDisplayObject.get() : targetIconOf(panel);
    // Such a reward is dropped before it takes a turn in the sequence of delays, and its
    // completeCallback isn't called.
    if (!start || !end) {
        return;
    }
    // Here panel can't be null: without an endDisplayObject, `end` was derived from it. A dialog's
    // counter is on the screen already and isn't faded.
    if (!reward.endDisplayObject && panel != findDialogCounter(reward.name)) {
        showPanel(*panel, show);
    }
    const auto endAt = [this](DisplayObject& object) {
        // The centre and height in this layer's units: a box at 100, 40 of 60 by 20 gives the
        // point 130, 50 and the height 20.
        const Rectangle box = object.getBounds(this);
        return RewardFlights::End{{box.x + box.width / 2, box.y + box.height / 2}, box.height};
    };
    RewardFlights::End from = endAt(*start);
    if (reward.startSize > 0) {
        // Converts from the start object's units to the layer's: a size of 40 at a global scale of
        // 2 gives 160 in a layer whose scale is 0.5.
        from.height = reward.startSize * start->globalScaleX() / globalScaleX();
    }
    // With a factor of 1 and `launched` at 2, the default of 0.6 makes this flight wait 1.2
    // seconds.
    const double delay = reward.nextRewardDelay * show.launched++ * show.settings.nextRewardDelayFactor;
    // Name and callback are copied because the caller's list may be gone by the landing. The end
    // is held weakly, so a target that disappears meanwhile arrives in land() as null.
    const auto onLanded = [this, name = reward.name, callback = reward.completeCallback,
                           end = Weak<DisplayObject>(refTo(end))] { land(name, end.lock().get(), callback); };
    const RewardFlights::Times times =
        _flights->launch(reward, from, endAt(*end), delay, show.settings, Delegate<void()>::closure(this, onLanded));
    // Flights overlap, and a later one may end sooner, so the longest counts.
    show.totalTime = std::max(show.totalTime, times.trailEnded);
    const bool hasMessage = show.hasMessages && !isUnderDialog(*start);
    if (const std::string text = hasMessage ? rewardMessage(reward) : ""; !text.empty()) {
        // What is spent leaves a counter, which has to stay readable.
        const Point place = reward.negative ? from.point + Point{0, from.height} : from.point;
        // The place is converted to stage coordinates now, so the text doesn't depend on the start
        // object when its turn comes.
        Delayed::call(times.lastIconLeft, this, &RewardEffectsLayer::showMessage, text, localToGlobal(place),
                      reward.negative);
    }
}

void RewardEffectsLayer::showPanel(DisplayObject& panel, Show& show) {
    // The storage panel shows itself without a fade and stays out of fadedIn; hideAll() on the
    // farm's panels ends its appearance.
    if (auto* const storage = dynamic_cast<IStorageRewardPanel*>(&panel)) {
        storage->showInstatly(show.storagePlaces);
        return;
    }
    // A booster button that hangs directly in the block, not in a container, was pushed past the
    // last slot and must stay hidden.
    const bool hasNoSlot = !panel.visible() && panel.parent() == _boosters;
    // The insertion is tried last, so panels that a dialog has asked for never enter fadedIn and
    // aren't faded out. It fails for a second reward with the same panel, whose fade has begun
    // already.
    if (isRequested(&panel) || hasNoSlot || !show.fadedIn.insert(&panel).second) {
        return;
    }
    // A panel that is visible keeps its present alpha and fades on from there, without a jump.
    if (!panel.visible()) {
        panel.setAlpha(0);
        panel.setVisible(true);
    }
    tween::Tweens::killTweensOf(&panel);
    _fades.push_back(tween::to(&panel, PANEL_FADE_SECONDS, {{display::ALPHA, 1}}).ease(tween::Ease::Linear));
}

void RewardEffectsLayer::showMessage(std::string text, Point stagePoint, bool isSpent) {
    UIMessage::show(text, stagePoint, nullptr, isSpent ? "LockedItemText" : "ReceivedItemText");
}

void RewardEffectsLayer::land(const std::string& rewardName, DisplayObject* end, const Delegate<void()>& callback) {
    _boosters->updateBooster(rewardName);
    // The target is looked up again, because another dialog may be on top by now.
    if (auto* const panel = dynamic_cast<ui::UIElementFreezable*>(getTarget(rewardName))) {
        panel->unfreeze();
    }
    // The end may be an icon inside the storage panel, so its parents are searched too. Null skips
    // the loop.
    for (; end; end = end->parent()) {
        if (auto* const storage = dynamic_cast<IStorageRewardPanel*>(end)) {
            storage->uiUpdateProgressBar(true);
        }
    }
    // Runs before the last icon's landing releases the freeze as a whole.
    callback();
    if (!_flights->hasIcons()) {
        _frozen.release();
    }
}

/// Once all icons have landed, dialogs may open, and would lie under the panels that are still fading out.
void RewardEffectsLayer::onDialogOpened(events::Event& /*event*/) {
    if (!_isShowing || _flights->hasIcons()) {
        return;
    }
    // Only hides the panels; the show's callbacks still wait for complete().
    resetPanels();
    if (_farmPanels) {
        _farmPanels->hideAll();
    }
}

void RewardEffectsLayer::complete() {
    // forceComplete() can come before the scheduled call, which would then end the show a second
    // time.
    Delayed::killCallsTo(this, &RewardEffectsLayer::complete);
    // These include booster buttons and farm panels, whose fades resetPanels() doesn't stop.
    for (tween::Tween& fade : std::exchange(_fades, {})) {
        fade.kill();
    }
    // Taken out first and called last, so that a callback may start a new show, whose own callback
    // then goes into the empty list.
    const std::vector<Delegate<void()>> callbacks = std::exchange(_onComplete, {});
    // rest() returns at once while this is set.
    _isShowing = false;
    rest();
    if (_farmPanels) {
        _farmPanels->hideAll();
    }
    // Both holds are released before the callbacks; later, they might be those of a show that a
    // callback has just started.
    _waitScreen.release();
    _frozen.release();
    for (const Delegate<void()>& callback : callbacks) {
        callback();
    }
    dispatchEventWith(COMPLETE_REWARD);
}

void RewardEffectsLayer::forceComplete() {
    _flights->clear();
    // Texts that are still waiting would otherwise appear after the show has ended.
    Delayed::killCallsTo(this, &RewardEffectsLayer::showMessage);
    complete();
}

// The farm.

Hold RewardEffectsLayer::setFarmPanels(IFarmRewardPanels& panels) {
    _farmPanels = &panels;
    return Hold(this, [this, &panels] {
        // If another screen has registered since, the earlier one's Hold must not remove it. The
        // pointer doesn't own the panels, so their owner has to release the Hold before they go.
        if (_farmPanels == &panels) {
            _farmPanels = nullptr;
        }
    });
}

RewardEffectsLayer::Rewards RewardEffectsLayer::useResourse(const player::RewardData& reward,
                                                            std::string_view actionName,
                                                            const Ref<DisplayObject>& flyTo) {
    Rewards flights;
    for (const player::RewardItem& item : reward.items(actionName)) {
        // Only costs fly, and the farm level has no flight. Without the farm's panels the list
        // stays empty.
        if (!_farmPanels || !item.isRequirement() || item.itemName == RewardNames::FARM_LEVEL) {
            continue;
        }
        DisplayObject* const counter = findDialogCounter(item.itemName);
        if (DisplayObject* const panel = counter ? counter : _farmPanels->getPanel(item.itemName)) {
            flights.push_back({.name = item.itemName,
                               .count = -item.q,
                               .startDisplayObject = refTo(panel),
                               .endDisplayObject = flyTo,
                               .nextRewardDelay = FARM_REWARD_DELAY,
                               .negative = true});
        }
    }
    showRewards(flights);
    return flights;
}

void RewardEffectsLayer::earnResource(const player::RewardData& reward, std::string_view actionName,
                                      const PlacesByItem& flyFrom, const PlacesByItem& flyTo, float multiplier) {
    Rewards flights;
    for (const player::RewardResult& gain :
         player::RewardManager::getInstance().getAllDrop(reward, actionName, multiplier)) {
        const auto start = flyFrom.find(gain.itemName);
        // Gains without a place to fly from are left out, as are those whose quantity is below 1.
        if (gain.quantity < 1 || start == flyFrom.end()) {
            continue;
        }
        const auto end = flyTo.find(gain.itemName);
        // Without an entry in flyTo the end stays null, and launch() picks the panel that counts
        // the item.
        flights.push_back({.name = gain.itemName,
                           .count = gain.quantity,
                           .startDisplayObject = start->second,
                           .endDisplayObject = end == flyTo.end() ? nullptr : end->second,
                           .nextRewardDelay = FARM_REWARD_DELAY});
    }
    showRewards(flights);
}

}  // namespace game::widgets
