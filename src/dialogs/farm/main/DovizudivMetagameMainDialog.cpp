/*
 * Runs the farm's main window: it shows one tab at a time, keeps the counters up to date and holds
 * back closing while the screen is locked. selectTab is the one way to a tab: it disposes the old
 * display, builds the new one through createTab and fills it. Two shared holds steer the rest: one
 * swaps the house's button for the coins, the other blocks touches. A tap on the cross during a
 * lock is remembered in _isAskedToClose and carried out when the lock ends.
 */
#include "dialogs/farm/main/DovizudivMetagameMainDialog.h"

#include <algorithm>
#include <utility>

#include "dialogs/farm/main/clothes/MetagameClothesTab.h"
#include "dialogs/farm/main/collections/MetagameCollectionsTab.h"
#include "dialogs/farm/main/tasks/MetagameTasksTab.h"
#include "dialogs/farm/main/upgrades/MetagameUpgradeTab.h"
#include "display/tree/tweenProperties.h"
#include "farm/field/BuilderField.h"
#include "farm/field/objects/BuildingBase.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/tasks/FarmTaskManagerModule.h"
#include "farm/model/user/FarmUser.h"
#include "player/UIEvent.h"
#include "player/user/User.h"

namespace game::dialogs {

using farm::FarmUser;

namespace {

/// The main house; null when the farm isn't open, or has none.
Ref<farm::BuildingBase> findMainHouse() {
    const farm::BuilderField* const field = farm::BuilderField::instance();
    return field ? field->getObjectAs<farm::BuildingBase>(farm::TagSelector{"main_house"}) : nullptr;
}

/// Whoever has found or bought clothes keeps them in reach, even before the wardrobe is built.
bool isWardrobeOpen() {
    const FarmUser& user = FarmUser::instance();
    return user.getFarmBuildingCountByTag("wardrobe", 1) > 0 ||
           user.inventory().hasItemSelector([](const farm::FarmInventoryItem& item) {
               // An inventory entry with a quantity of zero doesn't open the wardrobe.
               return item.q > 0 && item.info->type == farm::EntityType::TYPE_CLOTHES;
           });
}

}  // namespace

const ClassInfo& DovizudivMetagameMainDialog::info() {
    using Self = DovizudivMetagameMainDialog;
    static const ClassInfo info = ClassInfo::of<Self, DialogWindowScenery>("dialogs.DovizudivMetagameMainDialog")
                                      .bind(&Self::_tabContainer, "PopupCanvas.TabContainer")
                                      .bind(&Self::_buttonTasks, "PopupCanvas.ButtonTasks")
                                      .bind(&Self::_buttonUpgrades, "PopupCanvas.ButtonUpgrades")
                                      .bind(&Self::_buttonClothes, "PopupCanvas.ButtonClothes")
                                      .bind(&Self::_buttonCollections, "PopupCanvas.ButtonCollections")
                                      .bind(&Self::_tfStarsCount, "PanelStars.PanelStarsInner.tfCount")
                                      .bind(&Self::_tfCoinsCount, "PanelFarmCoins.tfCoinsCount")
                                      .bind(&Self::_levelProgress, "PopupCanvas.BlockProgress")
                                      .bind(&Self::_buttonUpgrade, "PopupCanvas.ButtonUpgrade")
                                      .bind(&Self::_coinsPanel, "PanelAddCoins");
    return info;
}

void DovizudivMetagameMainDialog::initialize() {
    DovizudivRequiredBaseDialog::initialize();
    initTabButton(*_buttonTasks, TAB_TASKS, "tfTasks");
    initTabButton(*_buttonUpgrades, TAB_UPGRADES, "tfUpgrades");
    initTabButton(*_buttonClothes, TAB_CLOTHES, "tfClothes");
    initTabButton(*_buttonCollections, TAB_COLLECTIONS, "tfCollections");

    if (const Ref<farm::BuildingBase> house = findMainHouse()) {
        _buttonUpgrade->updateLevel(*house);
    }
    updateTopRight();
    onClick("ButtonUpgrade", "UpgradeClick", [this] { onButtonUpgradeClick(); });

    using Self = DovizudivMetagameMainDialog;
    // Both events end in updateCounters, which rewrites stars and money together.
    for (const char* const type : {farm::FarmGameEvent::FARM_STARS_CHANGED, farm::FarmGameEvent::FARM_MONEY_CHANGED}) {
        _listeners.push_back(FarmUser::instance().listen(type, {this, &Self::farmStarsChangedHandler}));
    }
    _levelProgress->addEventListener(display::Event::COMPLETE, {this, &Self::onProgressComplete});
    // The listeners report only changes, so the first values are set by hand.
    updateCounters();

    // The cast gives null when there are no parameters or they are of another type; the tasks are
    // shown then.
    const auto request = std::dynamic_pointer_cast<farm::MetagameMainDialogParams>(_params);
    request ? selectTab(request->tab, request->tabParams) : selectTab(TAB_TASKS);
}

void DovizudivMetagameMainDialog::dispose() {
    _listeners.clear();
    // Forgotten before the tab goes: giving back the tab's locks runs onLockChanged, which would
    // otherwise call close on a dialog that is being disposed.
    _isAskedToClose = false;
    if (const Ref<BaseMetagemeMainTab> tab = std::exchange(_currentTabDisplay, nullptr)) {
        tab->removeFromParent(true);  // while there is a dialog that its locks can give back
    }
    DovizudivRequiredBaseDialog::dispose();
}

void DovizudivMetagameMainDialog::initTabButton(MeinTabButton& button, std::string_view tab,
                                                std::string_view captionPath) {
    button.type = tab;
    button.updateInfo();
    translate(captionPath, tab);
    part(captionPath).touchable = false;
    // The handler keeps a view of the id, not a copy, so the text has to outlive the button. The
    // TAB_ constants do.
    onClick(button.name(), button.type, [this, tab] { selectTab(tab); });
}

void DovizudivMetagameMainDialog::selectTab(std::string_view tab, const farm::MetagameMainTabParams& params) {
    const bool isKnown = std::ranges::any_of(tabButtons(), [&](auto* button) { return button->type == tab; });
    const std::string id(isKnown ? tab : TAB_TASKS);
    // Choosing the open tab again sends no event, yet its display is still built anew with the new
    // parameters. The first call does send one, since _currentTab starts empty.
    if (id != _currentTab) {
        dispatchEventWith(EVENT_CHANGE_TAB);
    }
    if (_currentTabDisplay) {
        _currentTabDisplay->removeFromParent(true);
    }
    // Set before createTab, which takes no argument and reads the id from here.
    _currentTab = id;
    for (MeinTabButton* const button : tabButtons()) {
        button->setSelected(button->type == id);
    }
    _currentTabDisplay = createTab();
    _levelProgress->setVisible(_currentTabDisplay->showUserLevel());
    _tabContainer->addChild(_currentTabDisplay);
    _currentTabDisplay->initialize(params);
}

Ref<BaseMetagemeMainTab> DovizudivMetagameMainDialog::createTab() {
    // The locked case has to be tested before the plain clothes tab. It is decided when the tab is
    // built, so a wardrobe gained later counts from the next selectTab. The last return serves the
    // tasks, the one id left after selectTab has replaced unknown ones.
    if (_currentTab == TAB_UPGRADES) {
        return make<MetagameUpgradeTab>(*this);
    }
    if (_currentTab == TAB_CLOTHES && !isWardrobeOpen()) {
        return make<MetagameLockTab>(*this, _currentTab);
    }
    if (_currentTab == TAB_CLOTHES) {
        return make<MetagameClothesTab>(*this);
    }
    if (_currentTab == TAB_COLLECTIONS) {
        return make<MetagameCollectionsTab>(*this);
    }
    return make<MetagameTasksTab>(*this);
}

MetagameTasksTab* DovizudivMetagameMainDialog::tasksTab() const {
    // Null both when no tab is shown and when another one is, so callers need a single check.
    return dynamic_cast<MetagameTasksTab*>(_currentTabDisplay.get());
}

display::DisplayObject* DovizudivMetagameMainDialog::getTaskTile(std::string_view taskName) const {
    return tasksTab() ? tasksTab()->getTaskTile(taskName) : nullptr;
}

Ref<display::DisplayObject> DovizudivMetagameMainDialog::taskBuyButton(const player::UserTask& task) {
    const MetagameTaskBaseTile* const tile = tasksTab() ? tasksTab()->getUserTaskTile(task) : nullptr;
    return tile ? refTo(tile->getButtonBuy()) : nullptr;
}

void DovizudivMetagameMainDialog::refreshTask(player::UserTask& task) {
    if (tasksTab()) {
        tasksTab()->refreshTask(task);
    }
}

display::DisplayObject* DovizudivMetagameMainDialog::counterOf(std::string_view itemName) {
    using player::RewardNames;
    if (itemName == RewardNames::FARM_STARS) {
        return _tfStarsCount;
    }
    if (itemName == RewardNames::FARM_MONEY) {
        return _tfCoinsCount;
    }
    if (itemName == RewardNames::COINS || itemName == "coin_one") {
        // Coins have a counter only while a Hold from showCoins lasts. Null tells the caller that
        // there is no visible counter for the item now.
        return _coinsShown.isHeld() ? _coinsPanel : nullptr;
    }
    return itemName == RewardNames::XP && _levelProgress->visible() ? _levelProgress : nullptr;
}

Hold DovizudivMetagameMainDialog::showCoins() {
    Hold shown = _coinsShown.take({this, &DovizudivMetagameMainDialog::updateTopRight});
    // The handler given to take serves the end of the hold; its start is shown by this direct
    // call.
    updateTopRight();
    return shown;
}

void DovizudivMetagameMainDialog::updateTopRight() {
    // The two share one place, so at most one of them is visible. Without a main house the place
    // stays empty once the coins are gone.
    _coinsPanel->setVisible(_coinsShown.isHeld());
    _buttonUpgrade->setVisible(!_coinsShown.isHeld() && findMainHouse());
}

void DovizudivMetagameMainDialog::onButtonUpgradeClick() {
    const Ref<farm::BuildingBase> house = findMainHouse();
    // The dialog stays open when there is no house or the click returns false.
    if (house && house->uiUpgradeClick()) {
        close();
    }
}

void DovizudivMetagameMainDialog::updateCounters() const {
    _tfStarsCount->setText(std::to_string(FarmUser::instance().farmStars()));
    _tfCoinsCount->setText(std::to_string(FarmUser::instance().farmMoney()));
}

Hold DovizudivMetagameMainDialog::lockScreen() {
    Hold lock = _screenLock.take({this, &DovizudivMetagameMainDialog::onLockChanged});
    onLockChanged();
    return lock;
}

void DovizudivMetagameMainDialog::onLockChanged() {
    // Runs at both ends of a lock, so everything is derived from isScreenLocked and nothing is
    // toggled.
    _tabContainer->touchable = _buttonUpgrade->touchable = !isScreenLocked();
    for (MeinTabButton* const button : tabButtons()) {
        button->touchable = !isScreenLocked();
    }
    if (!isScreenLocked()) {
        // A tap on the cross during a reward takes effect here: onCloseClick has only set the
        // flag, and the end of the lock closes the dialog.
        closeIfAsked();
    }
}

/// A reward that is on its way has to arrive first.
void DovizudivMetagameMainDialog::onCloseClick() {
    _isAskedToClose = true;
    if (!isScreenLocked()) {
        closeIfAsked();
    }
}

void DovizudivMetagameMainDialog::closeIfAsked() {
    // The request is cleared before close runs, so it is acted on once even if closing leads back
    // here. The check of closed covers a dialog that was closed in another way during the lock.
    if (std::exchange(_isAskedToClose, false) && !closed()) {
        close();
    }
}

/// The counters beside the window go with it.
void DovizudivMetagameMainDialog::closeTween() {
    for (const char* const counter : {"PanelStars", "PanelFarmCoins", "PanelAddCoins"}) {
        tween::to(getElement(counter), 0.3, {{display::ALPHA, 0}});
    }
    DovizudivRequiredBaseDialog::closeTween();
}

void DovizudivMetagameMainDialog::completeTweenClose() {
    // Closing may release the last other reference to the dialog, so this one keeps it alive until
    // the method returns. The dispatcher is fetched beforehand too, because it is reached through
    // the dialog.
    const Ref<Object> keptAlive = shared_from_this();
    events::EventDispatcher& shared = eventDispatcher();
    DovizudivRequiredBaseDialog::completeTweenClose();
    const auto farmTasks = player::User::instance().tasks().getModule<farm::FarmTaskManagerModule>();
    // The arrow is asked for only when stars are short: 2 stars against a need of 3 send the
    // event, 3 against 3 don't. Without the farm's task module nothing is sent.
    if (farmTasks && FarmUser::instance().farmStars() < farmTasks->getNeedStarsForTasks()) {
        shared.dispatchEvent(player::UIEvent(player::UIEvent::SHOW_RETURN_ARROW));
    }
}

}  // namespace game::dialogs
