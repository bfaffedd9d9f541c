#include "dialogs/map_menu/MapMenuDialog.h"

#include "dialogs/leaderboard/MenuLeaderboardTab.h"
#include "dialogs/mail/MenuMailTab.h"
#include "dialogs/map_menu/MenuLanguageTab.h"
#include "dialogs/map_menu/MenuOverviewMapTab.h"
#include "dialogs/map_menu/MenuQuestsTab.h"
#include "dialogs/map_menu/MenuSettingTab.h"
#include "display/tree/tweenProperties.h"
#include "flow/tutorial/TutorialView.h"
#include "platform/tween/Delayed.h"
#include "player/M3Repository.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

using player::MapMenuDialogParams;

namespace {

constexpr double SLIDE_SECONDS = 0.4;

Ref<BaseMenuTab> createTab(const std::string& tab) {
    if (tab == MapMenuDialogParams::LANG) {
        return make<MenuLanguageTab>();
    }
    if (tab == MapMenuDialogParams::MAIL) {
        return make<MenuMailTab>();
    }
    if (tab == MapMenuDialogParams::MAP) {
        return make<MenuOverviewMapTab>();
    }
    if (tab == MapMenuDialogParams::QUESTS) {
        return make<MenuQuestsTab>();
    }
    if (tab == MapMenuDialogParams::RATING) {
        return make<MenuLeaderboardTab>();
    }
    return make<MenuSettingTab>();
}

}  // namespace

const ClassInfo& MapMenuDialog::info() {
    using Self = MapMenuDialog;
    static const ClassInfo info = ClassInfo::of<Self, DialogWindowScenery>("dialogs.MapMenuDialog")
                                      .bind(&Self::_tabContainer, "PopupCanvas.ContainerSettingsBlock")
                                      .bind(&Self::_buttonSettings, "PopupCanvas.ButtonSettings")
                                      .bind(&Self::_buttonMail, "PopupCanvas.ButtonMailMap")
                                      .bind(&Self::_buttonRating, "PopupCanvas.ButtonLeadMap")
                                      .bind(&Self::_buttonInvite, "PopupCanvas.ButtonInviteFriends")
                                      .bind(&Self::_buttonMap, "PopupCanvas.ButtonMap")
                                      .bind(&Self::_buttonClose, "PopupCanvas.ButtonClose")
                                      .bind(&Self::_closeClickArea, "PopupCanvas.ClickArea");
    return info;
}

void MapMenuDialog::construct() {
    DialogWindowScenery::construct();
    setTemplates({.socialLandscape = "settingDialogMap_social",
                  .socialPortrait = "settingDialogMap_3x4",
                  .mobileLandscape4x3 = "settingDialogMap_4x3",
                  .mobileLandscape16x10 = "settingDialogMap_16x9",
                  .mobilePortrait10x16 = "settingDialogMap_9x16"});
}

void MapMenuDialog::initialize() {
    for (const auto& [button, tab] : buttonTabs()) {
        button->takesDoubleClicks = false;  // the second click would close the menu
        ui::whenClicked(this, button, [this, id = tab] { selectTab(id); });
    }
    ui::whenClicked(this, _buttonInvite, [] { player::M3Repository::getInstance().showInviteDialog(); });
    _closeClickArea->initTouch();
    _closeClickArea->takesDoubleClicks = false;
    ui::whenClicked(this, _closeClickArea, [this] { onCloseClick(); });
    ui::whenClicked(this, _buttonClose, [this] { onCloseClick(); });

    const auto* const request = dynamic_cast<MapMenuDialogParams*>(_params.get());
    selectTab(request ? request->tab : MapMenuDialogParams::SETTINGS, request ? request->tabParams.get() : nullptr,
              /*isOpened=*/false);
}

std::array<std::pair<ui::UIActiveButton*, const char*>, 4> MapMenuDialog::buttonTabs() const {
    return {{{_buttonSettings, MapMenuDialogParams::SETTINGS},
             {_buttonRating, MapMenuDialogParams::RATING},
             {_buttonMap, MapMenuDialogParams::MAP},
             {_buttonMail, MapMenuDialogParams::MAIL}}};
}

void MapMenuDialog::selectTab(const std::string& tab, const player::MapMenuTabParams* params, bool isOpened) {
    if (_currentTabDisplay && tab == _currentTab) {
        close();
        return;
    }
    _currentTab = tab;
    if (_currentTabDisplay) {
        _currentTabDisplay->removeFromParent(true);
    }
    for (const auto& [button, id] : buttonTabs()) {
        button->setActive(id == _currentTab);
    }
    _currentTabDisplay = createTab(_currentTab);
    _currentTabDisplay->setDialog(this);
    _tabContainer->addChild(_currentTabDisplay);
    _currentTabDisplay->initialize(params);
    if (isOpened) {
        _currentTabDisplay->onOpen();
    }
}

MenuLeaderboardTab* MapMenuDialog::getLeaderboardTab() const {
    return dynamic_cast<MenuLeaderboardTab*>(_currentTabDisplay.get());
}

bool MapMenuDialog::onEscapeButtonClicked() {
    onCloseClick();
    return true;
}

void MapMenuDialog::onCloseClick() {
    // A lesson that shows nothing yet may be waiting for this dialog to close.
    if (flow::TutorialView::getInstance().isTutorial()) {
        return;
    }
    for (const auto& [button, id] : buttonTabs()) {
        button->setActive(false);
    }
    close();
}

// Sliding in and out.

/// Where the whole panel is above the screen.
float MapMenuDialog::hiddenY() const {
    return static_cast<float>(-canvasHeight() * uiScale());
}

/// The dialog counts as open a moment before the slide ends.
tween::Tween MapMenuDialog::createOpenTween() {
    constexpr double DELAY = 0.1;
    setY(hiddenY());
    tween::Delayed::call(SLIDE_SECONDS, this, &MapMenuDialog::completeTweenOpen);
    _slideIn = tween::to(this, SLIDE_SECONDS, {{display::Y, 0}}).delay(DELAY).ease(tween::Ease::QuadInOut);
    return _slideIn;
}

void MapMenuDialog::completeTweenOpen() {
    DialogWindowScenery::completeTweenOpen();
    _currentTabDisplay->onOpen();
}

tween::Tween MapMenuDialog::createCloseTween() {
    tween::Delayed::killCallsTo(this, &MapMenuDialog::completeTweenOpen);
    _slideIn.kill();
    _clickBlocker.destroy();
    return tween::to(this, SLIDE_SECONDS, {{display::Y, hiddenY()}})
        .ease(tween::Ease::QuadInOut)
        .onComplete(this, &MapMenuDialog::completeTweenClose);
}

}  // namespace game::dialogs
