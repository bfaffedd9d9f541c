/*
 * Slides in a panel with the sickle or the basket, whichever the building calls for, and gives the
 * field the matching tool when the button is pressed. Events of the field open and close it, and
 * an opening dialog closes it too. Once the panel is in, it listens for idleness; then a hint on
 * the tutorial layer acts out the drag from the button to the building until the player is active
 * again. The listeners for this live in _hearingIdleness, apart from the lasting ones in
 * _listening, because they end with each hint.
 */
#include "farm/field/panels/MatagameHarvestPanel.h"

#include "farm/field/BuilderState.h"
#include "farm/field/buildings/DiderCrop.h"
#include "farm/field/overlays/DovizudivInactiveHint.h"
#include "farm/field/panels/MetagameMenu.h"
#include "farm/field/tools/dragTools.h"
#include "farm/model/FarmGameEvent.h"
#include "player/GameEvent.h"
#include "shell/dialogs/DialogEvent.h"
#include "shell/layout/ApplicationLayers.h"
#include "ui/elements/whenClicked.h"
#include "widgets/farm/CursorToolController.h"

namespace game::farm {

void HarvestButton::construct() {
    UIElement::construct();
    initTouch(true);
}

const ClassInfo& MatagameHarvestPanel::info() {
    static const ClassInfo info = ClassInfo::of<MatagameHarvestPanel, UIElement>("farm.MatagameHarvestPanel")
                                      .bind(&MatagameHarvestPanel::_moved, "Sickle")
                                      .bind(&MatagameHarvestPanel::_sickleButton, "Sickle.SickleIcon")
                                      .bind(&MatagameHarvestPanel::_basketButton, "Sickle.BasketIcon");
    return info;
}

void MatagameHarvestPanel::onUIInitialized() {
    SlidingPanel::onUIInitialized();
    ui::whenClicked(this, _sickleButton, [this] { clickHandler(); });
    ui::whenClicked(this, _basketButton, [this] { clickHandler(); });
}

void MatagameHarvestPanel::initialise(BuilderField& field) {
    using Self = MatagameHarvestPanel;
    _listening.push_back(field.events().listen(FarmGameEvent::HARVEST_MENU_SHOW, {this, &Self::menuShowHandler}));
    _listening.push_back(field.events().listen(FarmGameEvent::HARVEST_MENU_HIDE, {this, &Self::menuHideHandler}));
    _listening.push_back(eventDispatcher().listen(shell::DialogEvent::OPEN_DIALOG, {this, &Self::openDialogHandler}));
}

void MatagameHarvestPanel::onTemplateChanged() {
    SlidingPanel::onTemplateChanged();
    updateButton();
}

void MatagameHarvestPanel::onPositionUpdated() {
    // The hint lies on another layer and doesn't move along with the panel, so it has to be told.
    if (_inactiveHint) {
        _inactiveHint->resize();
    }
}

void MatagameHarvestPanel::onDesrtoying() {
    // Takes things down directly and not through hide(), which would keep the building and the
    // hint while _lockHide is set.
    removeAnimationHelp();
    _listening.clear();
    _menuButtonsHidden.release();
    _building = nullptr;
}

void MatagameHarvestPanel::show(const Ref<BuilderObjectBase>& building) {
    _building = building;
    _buttonHide = false;  // a dialog may have taken the tool from the player
    updateButton();
    // A panel that is already in has no slide to wait for, so onSlidIn() is called by hand. The
    // old hint goes first; otherwise it would stay aimed at the previous building and the idle
    // listener would be registered twice.
    if (isShown()) {
        removeAnimationHelp();
        onSlidIn();
    } else {
        slideIn();
        _menuButtonsHidden = MetagameMenu::makeRoomForBottomPanel();
    }
}

void MatagameHarvestPanel::hide() {
    _buttonHide = false;
    // Without the lock, the exchange lets only the first of several hide() calls slide the panel
    // out; the next ones find no building.
    if (_lockHide) {
        updateButton();
    } else if (std::exchange(_building, nullptr)) {
        removeAnimationHelp();
        slideOut();
        _menuButtonsHidden.release();
    }
}

std::string_view MatagameHarvestPanel::toolName() const {
    return _building ? HarvestTool::cursorName(_building->info().tag) : "";
}

void MatagameHarvestPanel::updateButton() {
    // Visibility is the one record of which tool is on offer, and getHavestButton() reads it back.
    // Call this after each change of _building or _buttonHide.
    _sickleButton->setVisible(!_buttonHide && toolName() == HarvestTool::SICKLE);
    _basketButton->setVisible(!_buttonHide && toolName() == HarvestTool::BASKET);
}

HarvestButton* MatagameHarvestPanel::getHavestButton() const {
    return _sickleButton->visible() ? _sickleButton : _basketButton->visible() ? _basketButton : nullptr;
}

void MatagameHarvestPanel::clickHandler() {
    if (BuilderField* const field = _building ? _building->builderField() : nullptr) {
        // The button stays away until show() or hide() resets the flag. The flag alone changes
        // nothing on the screen; updateButton() below applies it.
        _buttonHide = true;
        field->setTool(make<HarvestTool>(*_building));
        updateButton();
    }
}

void MatagameHarvestPanel::menuShowHandler(events::Event& event) {
    show(event.data().asObject<BuilderObjectBase>());
}

void MatagameHarvestPanel::menuHideHandler(events::Event& event) {
    const Ref<DiderCrop> selected = event.data().asObject<DiderCrop>();
    // Another crop whose contract is finished keeps the panel open. Null or an unfinished one
    // closes it.
    if (!selected || !selected->isContractFinished(0)) {
        hide();
    }
}

// The hint.

void MatagameHarvestPanel::onSlidIn() {
    // Registered only here and not in show(), so that idleness doesn't start the hint while the
    // button is still sliding.
    _hearingIdleness.push_back(eventDispatcher().listen(BuilderState::GAMESTATE_INACTIVE,
                                                        {this, &MatagameHarvestPanel::metagameStateInactiveHandler}));
}

void MatagameHarvestPanel::startAnimationHelp() {
    // After a pause the same hint and cursor run again, so their listeners are added just once.
    if (_inactiveHint) {
        startTween();
        return;
    }
    const Ref<DisplayObjectContainer>& layer = shell::ApplicationLayers::getInstance()->tutorialLayer;
    _cursor = widgets::CursorToolController::createArmature(toolName());
    // There may be no armature for the tool; startTween() then runs the hint without a moved
    // object.
    if (_cursor) {
        _cursor->setVisible(false);
        layer->addChild(_cursor);
    }
    _inactiveHint = make<DovizudivInactiveHint>(*layer);
    // The hint's hand carries a copy of the tool, so the button with the tool is invisible during that movement.
    _inactiveHint->addEventListener(DovizudivInactiveHint::TAP_COMPLETE,
                                    events::Listener::closure(this, [this](events::Event&) { setAlphaButton(0.01F); }));
    _inactiveHint->addEventListener(DovizudivInactiveHint::MOVE_COMPLETE,
                                    events::Listener::closure(this, [this](events::Event&) { setAlphaButton(1); }));
    for (const char* const type : {BuilderState::GAMESTATE_ACTIVE, player::GameEvent::ACTIVITY_USER}) {
        _hearingIdleness.push_back(
            eventDispatcher().listen(type, {this, &MatagameHarvestPanel::metagameStateActiveHandler}));
    }
    startTween();
}

void MatagameHarvestPanel::removeAnimationHelp() {
    // This also drops the idle listener, so no further hint starts by itself until onSlidIn()
    // registers it again.
    _hearingIdleness.clear();
    if (const Ref<DovizudivInactiveHint> hint = std::exchange(_inactiveHint, nullptr)) {
        hint->dispose();
        // The hint may end between TAP_COMPLETE and MOVE_COMPLETE, while the button is at 0.01;
        // nothing else would bring it back.
        setAlphaButton(1);
    }
    if (const Ref<DisplayObject> cursor = std::exchange(_cursor, nullptr)) {
        cursor->removeFromParent(true);
    }
}

void MatagameHarvestPanel::startTween() {
    // While the player holds the tool both buttons are invisible, so there is nothing to drag from
    // and no hint runs.
    if (HarvestButton* const button = _building ? getHavestButton() : nullptr) {
        InactiveHintParams params{.dragFrom = refTo(button), .dragTo = _building};
        if (_cursor) {
            params.movedObjects.push_back(_cursor);
        }
        _inactiveHint->showDragDrop(params);
    }
}

void MatagameHarvestPanel::metagameStateInactiveHandler(events::Event& /*event*/) {
    startAnimationHelp();
}

void MatagameHarvestPanel::metagameStateActiveHandler(events::Event& /*event*/) {
    if (_inactiveHint) {
        // Hidden but not disposed: the hint, the cursor and the listeners wait for the next idle
        // spell.
        _inactiveHint->hide();
        setAlphaButton(1);
    }
}

void MatagameHarvestPanel::setAlphaButton(float alpha) const {
    _sickleButton->setAlpha(alpha);
    _basketButton->setAlpha(alpha);
}

}  // namespace game::farm
