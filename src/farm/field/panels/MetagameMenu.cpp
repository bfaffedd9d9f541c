/*
 * Runs the farm's main menu: it connects the buttons, keeps the storage counter current and
 * decides what is hidden. Two mechanisms work side by side. setShown switches the whole menu,
 * combining the last requested state with the dialog on top, and each dialog event repeats that
 * decision. hidePanels works on single elements: it counts the Holds on each, and applyHiding
 * turns the counts into alpha and touchability. The template has to be built before setField,
 * which hands the field to two of its panels and starts the listening that both mechanisms rely
 * on.
 */
#include "farm/field/panels/MetagameMenu.h"

#include <fmt/format.h>

#include <algorithm>

#include "farm/field/BuilderState.h"
#include "farm/field/farmDialogs.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/dialogs/missingItemDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/tasks/GlobalChecker.h"
#include "shell/dialogs/DialogEvent.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/elements/whenClicked.h"
#include "widgets/menu/SettingsButton.h"
#include "widgets/menu/UIActionButton.h"
#include "widgets/menu/UIEventsButtonDovizudiv.h"

namespace game::farm {

using shell::DialogEvent;

namespace {

/// Whether one of the storage button's conditions holds; no answer where the configuration lacks it.
std::optional<bool> checkBarnRequirement(std::string_view name) {
    const auto& requirements = FarmGameConfig::instance().barnButtonRequirements;
    const auto found = requirements.find(name);
    return found != requirements.end() ? std::optional(player::GlobalChecker::instance().check(found->second))
                                       : std::nullopt;
}

}  // namespace

const ClassInfo& MetagameMenu::info() {
    // An optional element may be absent from a template, which leaves its pointer null. Code that
    // uses one has to allow for that, as setVisibleIfPresent does for the league button.
    constexpr ClassInfo::Need OPTIONAL = ClassInfo::Need::Optional;
    static const ClassInfo info = ClassInfo::of<MetagameMenu, UIOrientation>("farm.MetagameMenu")
                                      .bind(&MetagameMenu::_resourcesPanel, "PanelResources")
                                      .bind(&MetagameMenu::_starsPanel, "PanelStars")
                                      .bind(&MetagameMenu::_saleButton, "SaleButton")
                                      .bind(&MetagameMenu::_buttonBack, "BtnBack")
                                      .bind(&MetagameMenu::_buttonMain, "ButtonMainDialog")
                                      .bind(&MetagameMenu::_buttonBarn, "ButtonBarn")
                                      .bind(&MetagameMenu::_tfButtonBarnLabel, "ButtonBarn.tfCount", OPTIONAL)
                                      .bind(&MetagameMenu::_settingsPanel, "Settings")
                                      .bind(&MetagameMenu::_fieldPanel, "FieldMenu")
                                      .bind(&MetagameMenu::_harvestPanel, "PanelSickle")
                                      .bind(&MetagameMenu::_buttonEvents, "ButtonEvents")
                                      .bind(&MetagameMenu::_buttonEventsLeague, "ButtonEventsLeague", OPTIONAL);
    return info;
}

MetagameMenu* MetagameMenu::instance() {
    return BuilderState::instance() ? BuilderState::instance()->getMenu() : nullptr;
}

void MetagameMenu::construct() {
    StateUI::construct();
    setName("MetagameMenu");
    setAutoScale(true);
    setAtlases(assets::CoreLoaderBase::UI_ATLAS);
    setTemplates({.library = assets::CoreLoaderBase::UI,
                  .socialLandscape = "metagameUI_4x3",
                  .socialPortrait = "metagameUI_3x4",
                  .mobileLandscape16x10 = "metagameUI_16x9",
                  .mobilePortrait10x16 = "metagameUI_9x16"});
}

void MetagameMenu::onUIInitialized() {
    // The counter is filled once here, because the events that refresh it are heard only after
    // setField. The league button starts hidden and is not part of allPanels, so ending a Hold
    // does not bring it back.
    ui::whenClicked(this, _buttonMain, [] {
        player::CategoryInterface::buttonClickState("btnMain");
        player::openDialog(META_MAIN_DIALOG);
    });
    ui::whenClicked(this, _buttonBarn, &barnHandler);
    setVisibleIfPresent(_buttonEventsLeague, false);
    updateBarnButton();
}

// Meant to be called once for a menu: the listeners are added to the list without clearing it, so
// a second call would make every handler run twice for one event. A filled list also tells
// applyHiding that the elements may be touched.
void MetagameMenu::setField(BuilderField& field) {
    _harvestPanel->initialise(field);
    _fieldPanel->initialise(field);
    for (const auto& type : {DialogEvent::OPEN_DIALOG, DialogEvent::CLOSE_DIALOG}) {
        _listening.push_back(eventDispatcher().listen(type, {this, &MetagameMenu::onDialogEvent}));
    }
    for (const char* const type :
         {FarmGameEvent::INVENTORY_SIZE_CHANGED, FarmGameEvent::INVENTORY_UPDATED, FarmGameEvent::EN_UPDATED}) {
        _listening.push_back(FarmUser::instance().listen(type, {this, &MetagameMenu::onStorageChanged}));
    }
    // The main button shows what the tasks allow. That depends on the field's objects, which all exist by then.
    _listening.push_back(
        field.events().listen(FarmGameEvent::INIT_COMPLETE,
                              events::Listener::closure(this, [this](events::Event&) { _buttonMain->updateInfo(); })));
}

void MetagameMenu::onDesrtoying() {
    // The list has to be emptied first. Ending the Hold calls applyHiding, which returns early on
    // an empty list and so leaves the elements alone while they are being torn down.
    _listening.clear();
    _hiddenForMainDialog.release();
}

Rectangle MetagameMenu::noPanelArea() const {
    constexpr float MARGIN = 80;
    constexpr float BOTTOM_MARGIN = 220;  // under the seeds' panel and the harvest panel
    // Both corners are converted before the size is taken, so the result is in stage units
    // whatever the menu's scale. On a 1000 by 800 canvas with scale 1 and no offset, the corners
    // are (80, 80) and (920, 580), which gives an area of 840 by 500.
    const Point topLeft = localToGlobal({MARGIN, MARGIN});
    const Point bottomRight =
        localToGlobal({static_cast<float>(canvasWidth()) - MARGIN, static_cast<float>(canvasHeight()) - BOTTOM_MARGIN});
    return {topLeft.x, topLeft.y, bottomRight.x - topLeft.x, bottomRight.y - topLeft.y};
}

// Hiding.

void MetagameMenu::setShown(bool isVisible) {
    // They fill the screen, or have balances of their own.
    constexpr std::string_view DIALOGS_TO_HIDE[] = {COWSHED_DIALOG.id,
                                                    FACTORY_DIALOG.id,
                                                    MARKET_DIALOG.id,
                                                    player::EVENTS_MAIN_DIALOG.id,
                                                    HINT_STARS_DIALOG.id,
                                                    player::LACKS_STARS_DIALOG.id,
                                                    player::LACKS_FARM_LEVEL_DIALOG.id};
    const ui::DialogManager& dialogs = ui::DialogManager::getInstance();
    const auto isOnTop = [&](std::string_view id) { return dialogs.getWindow(id) == dialogs.currentWindow(); };
    // The request is stored apart from the result, so that onDialogEvent can repeat the decision
    // once a dialog has gone. Only the current window counts: a listed dialog that lies under
    // another one does not hide the menu. The test for a current window comes first because
    // otherwise a failed lookup could equal a missing window.
    _isVisible = isVisible;
    setVisible(isVisible && !(dialogs.currentWindow() && std::ranges::any_of(DIALOGS_TO_HIDE, isOnTop)));
}

void MetagameMenu::onDialogEvent(DialogEvent& event) {
    setShown(_isVisible);
    if (event.queueNode->windowName == META_MAIN_DIALOG.id) {
        // On opening, hideAll runs before the old Hold is replaced. Should a second opening arrive
        // without a closing, the counts go from 1 to 2 and back to 1, and nothing flashes up in
        // between.
        _hiddenForMainDialog = event.type() == DialogEvent::OPEN_DIALOG ? hideAll() : Hold();
    }
}

// Every pointer here is dereferenced by applyHiding without a check, so only elements that the
// template must have belong in this list.
std::vector<display::DisplayObject*> MetagameMenu::allPanels() const {
    return {_resourcesPanel, _starsPanel,    _saleButton, _buttonBack,   _buttonMain,
            _buttonBarn,     _settingsPanel, _fieldPanel, _harvestPanel, _buttonEvents};
}

Hold MetagameMenu::hideAll() {
    return hidePanels(allPanels());
}

// The two tool panels are merely left uncounted, not forced to show: another Hold, such as the one
// for the main dialog, still hides them.
Hold MetagameMenu::hideAllButTools() {
    std::vector<DisplayObject*> panels = allPanels();
    std::erase_if(panels, [this](DisplayObject* panel) { return panel == _fieldPanel || panel == _harvestPanel; });
    return hidePanels(panels);
}

Hold MetagameMenu::makeRoomForBottomPanel() {
    MetagameMenu* const menu = instance();
    return menu ? menu->hidePanels({menu->_buttonBack, menu->_buttonMain}) : Hold();
}

// Holds may overlap and end in any order. With hideAll and makeRoomForBottomPanel both in force,
// the main button's count is 2 and the storage button's is 1. When hideAll ends, the storage
// button returns, while the main button stays hidden at 1. The callback keeps its own copy of the
// list, so it takes back exactly what was added.
Hold MetagameMenu::hidePanels(const std::vector<DisplayObject*>& panels) {
    for (const DisplayObject* const panel : panels) {
        ++_hideCounts[panel];
    }
    applyHiding();
    return Hold(this, [this, panels] {
        for (const DisplayObject* const panel : panels) {
            if (--_hideCounts[panel] == 0) {
                // isHidden only asks whether the element has an entry, so an entry left at zero
                // would keep the element hidden.
                _hideCounts.erase(panel);
            }
        }
        applyHiding();
    });
}

/// The elements' `visible` is left to their own logic, which goes on while they are hidden.
void MetagameMenu::applyHiding() const {
    // Before setField and after onDesrtoying only the counts change. Those taken early show their
    // effect at the first call after setField.
    if (disposed() || _listening.empty()) {
        return;
    }
    for (DisplayObject* const panel : allPanels()) {
        // Both properties are written for every panel on each call, so an alpha or touchability
        // set elsewhere lasts only until the next one.
        panel->touchable = !isHidden(*panel);
        panel->setAlpha(isHidden(*panel) ? 0 : 1);
    }
}

// The storage button.

void MetagameMenu::updateBarnButton() const {
    const FarmUser& user = FarmUser::instance();
    const Ref<FarmBuilding> barn = user.getFarmBuildingByTag("barn");
    // A configured requirement decides alone. Without one, the button shows once the player has a
    // barn whose info reports no construction; having no barn hides it. The label below is
    // refreshed even while the button is hidden, and reads "37/50" for 37 places taken out of 50.
    _buttonBarn->setVisible(checkBarnRequirement("showButtonRequirement").value_or(barn && !barn->info->construct()));
    setTfObjectText(_tfButtonBarnLabel,
                    fmt::format("{}/{}", user.inventory().getTotalPlacesTaken(), user.inventorySize()));
}

// A missing requirement lets the dialog open. When one is configured and fails, the click does
// nothing and is not reported to analytics either.
void MetagameMenu::barnHandler() {
    if (checkBarnRequirement("openBarnDialogRequirement").value_or(true)) {
        player::CategoryInterface::buttonClickState("btnBarn");
        player::openDialog(STORAGE_DIALOG);
    }
}

}  // namespace game::farm
