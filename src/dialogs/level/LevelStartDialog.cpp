/*
 * Fills the window from its start parameters and turns a tap on play into a request for the level
 * state. The level number is read first in initialize(), because the title, the stars, the
 * boosters and the friends' top all depend on it. Switching a booster or entering the tutorial
 * mode runs the same refresh of the buttons again, so what is visible follows the current state. A
 * tap on play without lives leads to the life shop, which is handed a callback that tries to play
 * again.
 */
#include "dialogs/level/LevelStartDialog.h"

#include <algorithm>
#include <array>
#include <numbers>

#include "dialogs/level/goalRows.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "flow/ArrowController.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/commands/M3AnalyticsExtension.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/dialogs/BuyLifesWindowParams.h"
#include "player/dialogs/levelDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/user/M3User.h"
#include "services/text/T.h"
#include "shell/states/StateIds.h"

namespace game::dialogs {

using player::M3Analytics;
using player::M3User;
using services::T;

const ClassInfo& LevelStartDialog::info() {
    static const ClassInfo info =
        ClassInfo::of<LevelStartDialog, BoosterChoiceDialog>("dialogs.LevelStartDialog")
            .bind(&LevelStartDialog::_tfGoals, "PopupCanvas.MainBgPopup.tfTask", ClassInfo::Need::Optional)
            .bind(&LevelStartDialog::_buttonPlay, "PopupCanvas.ButtonPlay")
            .bind(&LevelStartDialog::_buttonPlayCenter, "PopupCanvas.ButtonPlay_center");
    return info;
}

void LevelStartDialog::construct() {
    BoosterChoiceDialog::construct();
    _analyticsKey = "LevelStart";
    setTemplates(getTemplates());
}

// Called from construct() and not from the C++ constructor, so an override in a derived dialog
// takes effect. The kind of level picks one name, which serves both template variants.
ui::TemplateVariants LevelStartDialog::getTemplates() const {
    return ui::TemplateVariants::both(
        nameForKind(_kind, "levelStartDialog", "bossLevelStartDialog", "hardLevelStartDialog"));
}

void LevelStartDialog::initialize() {
    constexpr std::array ANALYTIC_STARS{"New", "Bronze", "Silver", "Gold"};
    const player::LevelStartWindowParams& start = params(player::GAME_START_DIALOGS.normal);
    _level = start.level;
    // Without a record of the level nothing is reported. The clamp keeps the index inside the four
    // names: 0 stars give "New", 3 give "Gold", and a stray 5 would also give "Gold" instead of
    // reading past the array.
    if (const Ref<player::UserLevel> record = M3User::instance().findLevel(_level)) {
        player::Analytics::trackDesign(
            std::string("Interface:MapIcons:LevelOpen:") + ANALYTIC_STARS[std::clamp(record->star, 0, 3)], 1,
            M3Analytics::areaLevel(_level));
    }
    // The title is built from _level, so this must come after the assignment above.
    setTranslations();
    showLevel();
    setStartBoosters(start.startBoosters, _level);
    updateButtonsVisibility();
    // Both buttons share one handler, since updateButtonsVisibility() shows just one of them at a
    // time.
    _buttonPlay->addEventListener(display::Event::TRIGGERED, {this, &LevelStartDialog::playHandler});
    _buttonPlayCenter->addEventListener(display::Event::TRIGGERED, {this, &LevelStartDialog::playHandler});
    addTutorialArrow();
}

void LevelStartDialog::showLevel() {
    const match3::LevelRequirements& goals = params(player::GAME_START_DIALOGS.normal).requirements;
    showStars();
    // At most four goals fit here. A count of 999 is still passed on, while 1000 is replaced by 0.
    showGoals(*_containerGoalsItems, goals, {.goals = 4, .count = 999});
    showBossOfLevel(*this, goals);
    addFriendsTop(_kind, _level);
}

void LevelStartDialog::setTranslations() {
    _tfTitle->setText(T::domainText("gameStartDialog", _kind == LevelKind::Hard ? "levelLabelHard" : "levelLabel",
                                    T::Params{player::UserLevel::idToName(_level)}));
    _buttonPlay->setLabel(T::domainText("gameStartDialog", "btnPlay"));
    _buttonPlayCenter->setLabel(T::domainText("gameStartDialog", "btnPlay"));
    _buttonVideoBooster->setLabel(T::domainText("common", "play"));
    updateTxtGoal(false);
}

void LevelStartDialog::updateTxtGoal(bool isBoosterSelected) {
    const match3::LevelRequirements& goals = params(player::GAME_START_DIALOGS.normal).requirements;
    // Only a boss level derives its text from the requirements; other kinds use one fixed id.
    const std::string_view id =
        _kind == LevelKind::Boss ? match3::LevelRequirement::getTxtIdByRequirements(goals) : "txtGoalLabel";
    setTfObjectText(_tfGoals,
                    isBoosterSelected ? T::domainText("common", "txtBooster") : T::domainText("gameStartDialog", id));
}

void LevelStartDialog::showStars() {
    // The places are numbered from 1, as in the template: with two stars earned, Star_1 and Star_2
    // are shown and Star_3 is hidden.
    for (int place = 1; place <= 3; ++place) {
        setVisibleIfPresent(getElement("PopupCanvas.Star_" + std::to_string(place)),
                            place <= M3User::instance().getLevelStar(_level));
    }
}

/// A player who has spent the star of the first level on the farm is shown where to earn the next.
void LevelStartDialog::addTutorialArrow() {
    const farm::FarmUser& farmer = farm::FarmUser::instance();
    // All three conditions must hold: this is level 2, the farm is available, and no farm stars
    // are left.
    if (_level != 2 || !farm::FarmGameConfig::instance().isFarmAvaliable() || farmer.farmStars() != 0) {
        return;
    }
    const Ref<DisplayObject> arrow = flow::ArrowController::createArrow();
    if (!arrow) {
        return;
    }
    // The arrow becomes a child of the button and lies over it, so it must not catch taps itself.
    arrow->touchable = false;
    arrow->setRotation(-std::numbers::pi_v<float> / 2);
    // The bounds are taken in the button's own coordinates, so x is its left edge wherever its
    // origin is. A button 200 wide with a centred origin gives -100.
    arrow->setX(_buttonPlayCenter->getBounds(_buttonPlayCenter).x);
    _buttonPlayCenter->addChild(arrow);
    // The hold lasts until close() releases it.
    _showingArrow = flow::ArrowController::instance().addShow(this);
}

// The booster's description and the goals take turns in the window: any selected booster hides the
// goals, and switching off the last one brings them back. The event goes out only for switching
// on, but the texts and buttons are refreshed both ways.
void LevelStartDialog::onBoosterSwitched(const widgets::StartBoosterTile& tile) {
    _boosterDescription->setVisible(_boosters->isAnyBoosterSelected());
    _containerGoalsItems->setVisible(!_boosters->isAnyBoosterSelected());
    updateButtonsVisibility();
    if (tile.selected()) {
        eventDispatcher().dispatchEvent(events::Event(START_BOOSTER_SELECTED, false, false, tile.booster()));
    }
    updateTxtGoal(_boosters->isAnyBoosterSelected());
}

void LevelStartDialog::setTutorialMode() {
    _tutorialMode = true;
    updateButtonsVisibility();
}

// There are two layouts: play beside the video button, or play alone in the centre. The tutorial
// mode forces the second even when a video is ready.
void LevelStartDialog::updateButtonsVisibility() {
    const bool offersVideo = !_tutorialMode && _buttonVideoBooster->isReady();
    _buttonPlay->setVisible(offersVideo);
    _buttonVideoBooster->setVisible(offersVideo);
    _buttonPlayCenter->setVisible(!offersVideo);
}

void LevelStartDialog::onPlay() {
    player::CategoryInterface::buttonClickDialog("btnPlay", M3Analytics::areaLevel(_level));
    if (!M3User::instance().lives().canPlay()) {
        // The retry runs onPlay() from its start, so the lives are checked again and not taken for
        // granted. The shop is closed first, and isLeaving() stops a dialog that is already going
        // away from starting the level.
        const auto playAfterPurchase = Delegate<void()>::closure(this, [this] {
            player::findDialogManager()->closeWindow(player::SHOP_LIFE_DIALOG.id);
            if (!isLeaving()) {
                onPlay();
            }
        });
        player::openDialog(player::SHOP_LIFE_DIALOG, make<player::BuyLifesWindowParams>(playAfterPurchase),
                           {.top = true});
        return;
    }
    eventDispatcher().dispatchEvent(events::Event(player::M3AnalyticsExtension::MAP_FPS, false, false, _level));
    M3User::instance().lastPlayLevel = _level;
    animateCloseFriendsPanel();  // first, because the request may dispose the dialog
    shell::Repository::getInstance()->stateManager->manualStateRequest(shell::StateIds::LEVEL, {});
}

void LevelStartDialog::close() {
    _showingArrow.release();
    BoosterChoiceDialog::close();
}

}  // namespace game::dialogs
