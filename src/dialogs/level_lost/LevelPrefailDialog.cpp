/*
 * Sets up the last offer before a level is lost, and carries out the loss if the player gives up.
 * initialize() asks the level's checker whether the player came close, and that one answer shapes
 * both the goals shown and the offers chosen. Touches stay off until shortly after the opening
 * tween. The close button and the escape key share one path, which may put another dialog in
 * between before the window closes and the change of state is announced.
 */
#include "dialogs/level_lost/LevelPrefailDialog.h"

#include <stdexcept>

#include "dialogs/level/goalRows.h"
#include "dialogs/level_lost/movesOffers.h"
#include "dialogs/level_lost/showEventPreLoseDialog.h"
#include "match3/board/M3GameEvent.h"
#include "match3/goals/near_miss/FuuuChecker.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/statistics/CategoryLevels.h"
#include "platform/tween/Delayed.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/session/SessionManager.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/user/M3User.h"
#include "services/sound/SoundManager.h"
#include "services/text/T.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

using services::T;

const ClassInfo& LevelPrefailDialog::info() {
    using Self = LevelPrefailDialog;
    static const ClassInfo info =
        ClassInfo::of<Self, DialogWindowScenery>("dialogs.LevelPrefailDialog")
            .bind(&Self::_buttonClose, "PopupCanvas.ButtonClose")
            .bind(&Self::_tfTitle, "PopupCanvas.tfTitle.tfTitle")
            .bind(&Self::_tfItemLeftOnlyText, "PopupCanvas.tfItemLeftOnlyText.tfItemLeftOnlyText")
            .bind(&Self::_uncompleteItemsBlock, "PopupCanvas.UncompleteItemsBlock")
            .bind(&Self::_tfItemLeft, "PopupCanvas.UncompleteItemsBlock.tfItemLeft", ClassInfo::Need::Optional)
            .bind(&Self::_containerUncompleteItems, "PopupCanvas.UncompleteItemsBlock.ContainerItems")
            .bind(&Self::_containerMovesLeft, "PopupCanvas.ContainerMovesBlocks_left")
            .bind(&Self::_containerMovesCenter, "PopupCanvas.ContainerMovesBlocks_center")
            .bind(&Self::_containerMovesRight, "PopupCanvas.ContainerMovesBlocks_right")
            .bind(&Self::_dashLine, "PopupCanvas.DashLine")
            .bind(&Self::_saleBlock, "SaleBlock");
    return info;
}

void LevelPrefailDialog::construct() {
    DialogWindowScenery::construct();
    _analyticsKey = "LevelResultsLose";
    setTemplates(ui::TemplateVariants::both("PopupPrefail"));
}

void LevelPrefailDialog::initialize() {
    // The level's state is held weakly and may be gone. This check must stay ahead of
    // hasMovesLeft(), which locks the state again and uses it directly.
    const Ref<player::ILevelState> state = prefail().state.lock();
    if (!state || !prefail().fuuuChecker) {
        throw std::logic_error("The prefail dialog was opened without a level");
    }
    _level = state->getLevel();
    _tfTitle->setText(T::domainText("gameLoseDialog", hasMovesLeft() ? "txtDark" : "txtDescriptionSuper"));
    _buttonClose->setLabel(T::domainText("gameLoseDialog", "giveUp"));
    _buttonClose->addEventListener(display::Event::TRIGGERED, {this, &LevelPrefailDialog::onCloseClick});
    showPanels(true);
    _saleBlock->start({this, &LevelPrefailDialog::trackClick});
    // Places the window for the first time; the arguments are ignored, so zeros will do. It
    // follows the start of the sale block, because the position depends on whether that block is
    // visible.
    onPostResize(0, 0);
    const bool isNearMiss = prefail().fuuuChecker->isFuuu();
    showGoalsLeft(isNearMiss);
    updateSlots(isNearMiss);
    touchable = false;  // so that a tap that was meant for the board buys nothing
    services::SoundManager::getInstance()->playJingle("1_Out_of_moves");
    services::SoundManager::getInstance()->playMusic("music_left_5moves");
}

void LevelPrefailDialog::completeTweenOpen() {
    DialogWindowScenery::completeTweenOpen();
    // The name is set by createSecondSlot() and stays empty when no video is offered.
    if (!_currentVideoButton.empty()) {
        player::CategoryInterface::buttonGenerateDialog("generated_" + _currentVideoButton);
    }
    // Touches return 0.3 seconds after the window has opened. If it has been closed by then,
    // enableTouch() leaves them off.
    tween::Delayed::call(0.3, this, &LevelPrefailDialog::enableTouch);
}

/// Without the sale block, the window moves down into its room.
void LevelPrefailDialog::onPostResize(int /*width*/, int /*height*/) {
    // With a hidden sale block 300 high the drop is 300 / 2 - 50 = 100. It is multiplied by the
    // window's scale, so at a scale of 0.5 the window moves by 50.
    const float drop = _saleBlock->visible() ? 0 : _saleBlock->height() / 2 - 50;
    setY(drop * scaleY());
}

/// Only in a level about coloured cells can the player lose sooner, and still go on.
bool LevelPrefailDialog::hasMovesLeft() const {
    return prefail().state.lock()->injector()->get<match3::LevelCompleteController>()->hasMovesLeft();
}

// A near miss shows the missing goals as icons; otherwise a sentence takes their place. The two
// are never visible together.
void LevelPrefailDialog::showGoalsLeft(bool isNearMiss) {
    _uncompleteItemsBlock->setVisible(isNearMiss);
    _tfItemLeftOnlyText->setVisible(!isNearMiss);
    if (isNearMiss) {
        setTfObjectText(_tfItemLeft, T::domainText("gameLoseDialog", "txtDescriptionSuper"));
        showMissedGoals(*_containerUncompleteItems, prefail().fuuuChecker->missedGoals());
    } else {
        _tfItemLeftOnlyText->setText(
            T::domainText("gameLoseDialog", hasMovesLeft() ? "txtDescriptionDark" : "txtDescription"));
    }
}

void LevelPrefailDialog::updateSlots(bool isNearMiss) {
    const MovesOffers offers = chooseMovesOffers(_level, isNearMiss);
    // Two offers stand left and right of the dashed line, while a single one, whichever it is,
    // goes to the centre without the line.
    const bool hasBoth = offers.first && offers.second;
    _dashLine->setVisible(hasBoth);
    if (offers.first) {
        (hasBoth ? _containerMovesLeft : _containerMovesCenter)
            ->addChild(make<ItemBonusMoves>(ItemBonusMoves::PLAIN, offers.first, false,
                                            ItemBonusMoves::Callback(this, &LevelPrefailDialog::onClickBuy)));
    }
    if (offers.second) {
        (hasBoth ? _containerMovesRight : _containerMovesCenter)->addChild(createSecondSlot(offers.second));
    }
}

// The offer's name decides the block. The asking offer must match exactly, whereas the video names
// are searched for as parts, so they may carry further text.
Ref<ItemBonusMoves> LevelPrefailDialog::createSecondSlot(const Ref<player::BillingItem>& offer) {
    const ItemBonusMoves::Callback onChosen(this, &LevelPrefailDialog::onClickBuy);
    const std::string& name = offer->nameItem();
    if (name == ASK_MOVES_OFFER) {
        return make<ItemAskMoves>(offer, onChosen);
    }
    const bool isVideo = name.find(VIDEO_MOVES_OFFER) != std::string::npos;
    if (isVideo) {
        // Kept for the report at the end of the opening, and for trackClick(), which adds it to
        // the name of each button.
        _currentVideoButton = name;
        player::Analytics::getInstance().levelStatistics->setVideoAdsGenerated(name);
        player::SessionManager::sendVideoAdsMovesGenerated();
    }
    // An offer without a video gets the template with a booster; a video offer gets it only if its
    // name says so.
    const bool hasBooster = !isVideo || name.find(VIDEO_BOOSTER_MOVES_OFFER) != std::string::npos;
    return make<ItemBonusMoves>(hasBooster ? ItemBonusMoves::WITH_BOOSTER : ItemBonusMoves::PLAIN, offer, isVideo,
                                onChosen);
}

// May be called repeatedly: a held _panels means that they are already shown, so they are
// requested only once, and hiding them releases the hold.
void LevelPrefailDialog::showPanels(bool isShown) {
    if (!isShown) {
        _panels.release();
    } else if (!_panels) {
        _panels = widgets::RewardEffectsLayer::getInstance().showCoinsAndLifes(
            {.place = std::string(player::GAME_LOSE_DIALOG.id)});
    }
}

void LevelPrefailDialog::updateVisibility(bool visible) {
    DialogWindowScenery::updateVisibility(visible);
    // A closed dialog must not bring back the panels that close() has released, even if it is made
    // visible again.
    showPanels(visible && !closed());
}

// With a video offer on screen its name is appended, so "btnClose" beside an offer named "abc" is
// reported as "btnClose___abc".
void LevelPrefailDialog::trackClick(const std::string& button) {
    player::CategoryInterface::buttonClickDialog(
        _currentVideoButton.empty() ? button : button + "___" + _currentVideoButton,
        player::M3Analytics::areaLevel(_level));
}

void LevelPrefailDialog::close() {
    // The subscriptions go first, so that no answer about a booster reaches a dialog that is
    // closing.
    _hearingTheBooster.clear();
    _saleBlock->stop();
    showPanels(false);
    DialogWindowScenery::close();
}

// Losing.

bool LevelPrefailDialog::onEscapeButtonClicked() {
    if (closed() || !touchable || _isBuying) {
        return true;
    }
    trackClick("btnClose");
    // When this returns true, the other dialog has taken over and the loss waits for its callback;
    // when false, the level is given up at once.
    if (!showEventPreLoseDialog(prefail().counter, {this, &LevelPrefailDialog::onCloseClickFinally})) {
        onCloseClickFinally();
    }
    return true;
}

void LevelPrefailDialog::onCloseClickFinally() {
    // The callback may arrive after the dialog has closed in another way. Returning here keeps the
    // change of state from being announced for a dialog that is already done.
    if (closed()) {
        return;
    }
    if (const Ref<player::UserLevel> record = player::M3User::instance().findLevel(_level)) {
        record->availableSeeAdv = true;
    }
    // The window closes and drops its panels before the listeners hear of the change of state.
    close();
    eventDispatcher().dispatchEvent(events::Event(match3::M3GameEvent::CHANGE_STATE));
}

}  // namespace game::dialogs
