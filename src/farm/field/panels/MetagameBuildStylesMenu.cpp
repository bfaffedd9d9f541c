/*
 * Runs one style choice from show() to the end of the slide-out. show() fills the tiles, hides the
 * other menus, disables the field, locks dialogs and slides the bar in. A picked style is put on
 * the decoration at once, and Cancel or Done then reports the outcome to it through
 * completeStyleChoosing. Both end in close(), which lifts the locks right away but leaves the
 * other menus and _building to onHideMenuCompeleted, after the slide. A paid choice first waits
 * for the reward effect to complete.
 */
#include "farm/field/panels/MetagameBuildStylesMenu.h"

#include <fmt/format.h>

#include "display/tree/Scenery.h"
#include "display/tree/tweenProperties.h"
#include "farm/field/BuilderState.h"
#include "farm/field/buildings/DiderDecor.h"
#include "farm/field/panels/MetagameMenu.h"
#include "farm/field/panels/MetagameTopMenu.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/statistics/FarmSessionManagerModule.h"
#include "platform/util/Cc.h"
#include "player/UIEvent.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/rewards/RewardManager.h"
#include "services/text/T.h"
#include "shell/dialogs/DialogEvent.h"
#include "shell/dialogs/GameUpdateParams.h"
#include "shell/layout/ApplicationLayers.h"
#include "ui/dialogs/DialogManager.h"
#include "widgets/farm/UIMessage.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::farm {

using player::UIEvent;

const ClassInfo& MetagameBuildStylesMenu::info() {
    static const ClassInfo info = ClassInfo::of<MetagameBuildStylesMenu, UIOrientation>("farm.MetagameBuildStylesMenu")
                                      .bind(&MetagameBuildStylesMenu::_stylesPanel, "PanelBuildings")
                                      .bind(&MetagameBuildStylesMenu::_buttonCancel, "ButtonCancel")
                                      .bind(&MetagameBuildStylesMenu::_buttonDone, "ButtonDone");
    return info;
}

MetagameBuildStylesMenu* MetagameBuildStylesMenu::instance() {
    return BuilderState::instance() ? BuilderState::instance()->getMenuBuildStyles() : nullptr;
}

void MetagameBuildStylesMenu::construct() {
    StateUI::construct();
    setName("MetagameBuildStylesMenu");
    setAutoScale(true);
    setAtlases(assets::CoreLoaderBase::UI_ATLAS);
    setTemplates(ui::TemplateVariants::both("templateMetagameBuildStyle", assets::CoreLoaderBase::UI));
}

void MetagameBuildStylesMenu::onUIInitialized() {
    using display::Event;
    _buttonCancel->addEventListener(Event::TRIGGERED, {this, &MetagameBuildStylesMenu::onButtonCancelClick});
    _buttonDone->addEventListener(Event::TRIGGERED, {this, &MetagameBuildStylesMenu::onButtonDoneClick});
    _stylesPanel->addEventListener(Event::CHANGE, {this, &MetagameBuildStylesMenu::onStyleChanged});
}

void MetagameBuildStylesMenu::onDesrtoying() {
    leaveJuggler();
    // If a dialog has hidden the tutorial layers along with the bar, they must be shown again,
    // because they outlast this menu.
    toggleVisibleByModalDialogs(true);
    for (tween::Tween& slide : _tweensList) {
        slide.kill();
    }
    _whileOpen.clear();
    _showLock.release();
    _building = nullptr;
}

void MetagameBuildStylesMenu::announce(const char* type) const {
    eventDispatcher().dispatchEvent(UIEvent(type));
}

std::vector<Ref<display::DisplayObject>> MetagameBuildStylesMenu::getTutorItems(bool isStyleItems) const {
    if (isStyleItems) {
        return {_stylesPanel->items().begin(), _stylesPanel->items().end()};
    }
    return {refTo(_buttonDone)};
}

// Opening and closing.

void MetagameBuildStylesMenu::show(const Ref<DiderDecor>& decor, bool isFirstTime) {
    Cc::log(fmt::format("MetagameBuildStylesMenu :: show : {}, _isFirstTime={}, hasParent?={}", decor->info().name,
                        isFirstTime, decor->parent() != nullptr));
    _building = decor;
    // Must be set before toggleOtherMenusVisible below, which reads it to decide whether the top
    // menu stays.
    _isFirstTime = isFirstTime;
    _timeIdle = 0;
    touchable = true;
    _buttonCancel->setVisible(!isFirstTime);
    _stylesPanel->createTiles(decor->getAvailableStyles(), isFirstTime, decor->data().params.styles);
    // Marks the tile of the decoration's current style. This raises no Event::CHANGE, so the
    // decoration isn't updated and nothing is announced.
    _stylesPanel->setSelectedStyle(decor->data().params.style);

    shell::ApplicationLayers::getInstance()->uiLayer->addChild(refTo(this));
    toggleOtherMenusVisible(false);
    toggleMapEnabled(false);
    ui::DialogManager& dialogs = ui::DialogManager::getInstance();
    // The open dialogs are closed first, and then the lock keeps new ones waiting until close()
    // releases it.
    dialogs.closeAll(true);
    _showLock = dialogs.addLockShow();
    // A repeated show() while the bar is open keeps the existing listeners, so no event is handled
    // twice.
    if (_whileOpen.empty()) {
        for (const auto& type : {shell::DialogEvent::OPEN_DIALOG, shell::DialogEvent::CLOSE_DIALOG}) {
            _whileOpen.push_back(eventDispatcher().listen(type, {this, &MetagameBuildStylesMenu::onDialogEvent}));
        }
    }
    display::Scenery::current->juggler.add(this);
    uiAnimateShowMenuBar(true, tween::Callback::closure(this, [this] { announce(UIEvent::STYLES_PANEL_SHOWN); }));
}

void MetagameBuildStylesMenu::close() {
    Cc::log(fmt::format("MetagameBuildStylesMenu :: toggleVisible(false) : {}, _isFirstTime={}", _building->info().name,
                        _isFirstTime));
    // A second tap during the slide would complete the choice again.
    touchable = false;
    leaveJuggler();
    toggleMapEnabled(true);
    toggleVisibleByModalDialogs(true);
    _whileOpen.clear();
    _showLock.release();
    // The slide starts last, with the field and the dialogs already released. _building stays set
    // until it ends, so isInUse() is still true meanwhile.
    uiAnimateShowMenuBar(false, {this, &MetagameBuildStylesMenu::onHideMenuCompeleted});
}

void MetagameBuildStylesMenu::onHideMenuCompeleted() {
    // Dropping the decoration is what turns isInUse() false.
    _building = nullptr;
    _stylesPanel->clear();
    removeFromParent();
    toggleOtherMenusVisible(true);
}

void MetagameBuildStylesMenu::toggleOtherMenusVisible(bool isVisible) const {
    BuilderState* const state = BuilderState::instance();
    if (!state) {
        return;
    }
    MetagameTopMenu& top = *state->getMenuTop();
    // At the first choice the top menu disappears altogether. At a later one it stays, but with
    // the farm money panel alone, as the styles may cost money.
    top.setShown(isVisible || !_isFirstTime);
    top.hideAll();
    if (!isVisible && !_isFirstTime) {
        top.showPanel("farmMoney");
    }
    state->getMenu()->setShown(isVisible);
    state->getField()->uiLayer().setVisible(isVisible);
}

void MetagameBuildStylesMenu::toggleMapEnabled(bool isEnabled) {
    BuilderState* const state = BuilderState::instance();
    if (!state) {
        return;
    }
    state->scroll().setManualInputEnable(isEnabled);
    if (isEnabled) {
        state->getField()->setDefaultTool();
    } else {
        // The field's touches go to its tool, so a NullTool stands in until setDefaultTool puts
        // the usual one back. Scrolling by hand is switched separately above.
        state->getField()->setTool(make<NullTool>());
    }
}

// Sliding.

void MetagameBuildStylesMenu::onPostResize(int /*width*/, int /*height*/) {
    // These are the resting places that the slides run to and from. They start as 0, so a layout
    // has to come before the first slide.
    _panelY = _stylesPanel->y();
    _cancelX = _buttonCancel->x();
    _doneX = _buttonDone->x();
}

void MetagameBuildStylesMenu::uiAnimateShowMenuBar(bool isShowing, tween::Callback onComplete) {
    constexpr double SECONDS = 0.5;
    // Killing the old slides keeps them from moving the same elements against the new ones.
    for (tween::Tween& slide : std::exchange(_tweensList, {})) {
        slide.kill();
    }
    // The panel leaves downwards, Cancel to the left and Done to the right, each by its own size.
    // A panel at y 600 with a height of 200 goes to 800, and a Cancel button at x 20 with a width
    // of 100 goes to -80.
    const float panelOut = _panelY + _stylesPanel->height();
    const float cancelOut = _cancelX - _buttonCancel->width();
    const float doneOut = _doneX + _buttonDone->width();
    // Hiding sets no start position, so a close during the slide-in carries on from where the
    // elements are.
    if (isShowing) {
        _stylesPanel->setY(panelOut);
        _buttonCancel->setX(cancelOut);
        _buttonDone->setX(doneOut);
    }
    // The three slides last equally long, and just one of them carries the callback, so that it
    // runs once.
    _tweensList = {
        tween::to(_buttonCancel, SECONDS, {{display::X, isShowing ? _cancelX : cancelOut}}),
        tween::to(_buttonDone, SECONDS, {{display::X, isShowing ? _doneX : doneOut}}),
        tween::to(_stylesPanel, SECONDS, {{display::Y, isShowing ? _panelY : panelOut}})
            .onComplete(std::move(onComplete)),
    };
}

void MetagameBuildStylesMenu::animationForceStop() {
    // Called before a resize, so that no slide runs on towards places of the old layout. The list
    // is emptied first, because finishing a slide may run a callback that starts new ones.
    for (tween::Tween& slide : std::exchange(_tweensList, {})) {
        if (slide.isActive()) {
            slide.finish();
        }
    }
}

// The choice.

void MetagameBuildStylesMenu::advanceTime(float time) {
    constexpr float IDLE_SECONDS = 6;
    _timeIdle += time;
    // At the first choice the idle event repeats after every 6 seconds without a pick or a tap on
    // Done. At later choices the time is counted but announces nothing.
    if (_isFirstTime && _timeIdle >= IDLE_SECONDS) {
        _timeIdle = 0;
        announce(UIEvent::STYLES_PANEL_IDLE_IN);
    }
}

void MetagameBuildStylesMenu::onStyleChanged(display::Event& /*event*/) {
    _timeIdle = 0;
    // The panel selects the tapped tile before it raises the event, so selectedItem() isn't null
    // here.
    _building->forceStyleUpdate(_stylesPanel->selectedItem()->style);
    announce(UIEvent::STYLES_PANEL_PICKED);
}

void MetagameBuildStylesMenu::onButtonCancelClick(display::Event& /*event*/) {
    close();
    // _building is still set after close(), because it is dropped only when the slide has ended.
    _building->completeStyleChoosing(false);
    announce(UIEvent::STYLES_PANEL_CANCELED);
}

void MetagameBuildStylesMenu::onButtonDoneClick(display::Event& /*event*/) {
    constexpr const char* ACTION = MatagameStylesPanel::CHANGE_STYLE;
    _timeIdle = 0;
    const player::RewardData& reward = FarmGameConfig::instance().buildingStyles;
    const BuildStyleItem* const chosen = _stylesPanel->selectedItem();
    const int price = MatagameStylesPanel::stylePrice();
    // Payment is due only for a selected style that the decoration doesn't own yet, and never at
    // the first choice. With no tile selected, Done closes the bar without payment.
    const bool isPaid = !_isFirstTime && chosen && !_building->data().params.hasStyle(chosen->style.value);
    // When the money is short, the bar stays open and the style isn't confirmed, so the player can
    // pick another or cancel.
    if (isPaid && !player::RewardManager::getInstance().checkRewardRequirements(reward, ACTION)) {
        // The dialog that offers money waits until this panel has closed.
        widgets::UIMessage::showInTheMiddle(services::T::domainText("metagameAddMoneyDialog", "title"));
        return;
    }
    const std::string name = _building->info().name;
    Cc::log("MetagameBuildStylesMenu :: onButtonDoneClick : " + name);
    _building->completeStyleChoosing(true);
    if (!isPaid || price == 0) {
        closeStylesMenuFinish();
        return;
    }
    FarmSessionManagerModule::getInstance().farmMoneySpentDetails(fmt::format("{}_{}", ACTION, name), price);
    // Blocks a second tap on Done, which would pay again while the effect is running. The bar
    // stays visible until then.
    touchable = false;
    widgets::RewardEffectsLayer& rewards = widgets::RewardEffectsLayer::getInstance();
    // The listener is added before useResourse, so that a completion can't be missed. It is kept
    // in _whileOpen, so close() removes it with the others.
    _whileOpen.push_back(
        rewards.listen(widgets::RewardEffectsLayer::COMPLETE_REWARD,
                       display::Listener::closure(this, [this](display::Event&) { closeStylesMenuFinish(); })));
    // The effect gets the price group of the chosen tile, so the tiles must last until it is over;
    // they are cleared after the slide-out.
    rewards.useResourse(reward, ACTION, refTo(&chosen->priceGroup()));
}

void MetagameBuildStylesMenu::closeStylesMenuFinish() {
    close();
    announce(UIEvent::STYLES_PANEL_CONFIRMED);
}

// The two dialogs that open in spite of the show lock.

void MetagameBuildStylesMenu::onDialogEvent(shell::DialogEvent& event) {
    ui::DialogManager& dialogs = ui::DialogManager::getInstance();
    const std::string& id = event.queueNode->windowName;
    if (id == player::CONNECT_DIALOG.id || id == shell::GAME_UPDATE_DIALOG.id) {
        _showLock = dialogs.addLockShow();  // the connection dialog removes all locks
        // Opening either dialog hides the bar. A closing one brings it back only if the other
        // isn't open either.
        toggleVisibleByModalDialogs(event.type() == shell::DialogEvent::CLOSE_DIALOG &&
                                    !dialogs.isWindowOpened(player::CONNECT_DIALOG.id) &&
                                    !dialogs.isWindowOpened(shell::GAME_UPDATE_DIALOG.id));
    }
}

void MetagameBuildStylesMenu::toggleVisibleByModalDialogs(bool isVisible) {
    // The flag holds the opposite of the visibility, so the old flag equals isVisible just when
    // something changes. From false, a call with false sets it to true and hides the layers; a
    // second call with false finds true and does nothing.
    if (std::exchange(_isModalDialogBeingShowed, !isVisible) == isVisible) {
        const shell::ApplicationLayers& layers = *shell::ApplicationLayers::getInstance();
        setVisible(isVisible);
        layers.tutorialLayer->setVisible(isVisible);
        layers.tutorialMask->setVisible(isVisible);
    }
}

}  // namespace game::farm
