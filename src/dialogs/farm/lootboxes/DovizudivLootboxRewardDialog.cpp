/*
 * Leads the player through the unpacking of a lootbox, driven in turn by the animation's events
 * and the player's taps. The box flies in while taps are held; the end of the flight releases
 * them, and the first tap holds them again until the box is open and the reward is shown. The next
 * tap goes to the base dialog. The box is not a child of the dialog, so it has to be moved on a
 * resize and removed on closing by hand.
 */
#include "dialogs/farm/lootboxes/DovizudivLootboxRewardDialog.h"

#include "farm/field/farmStateDialogs.h"
#include "player/dialogs/openDialog.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/layout/ApplicationLayers.h"

namespace game::dialogs {

/// The box that a completed collection gives.
constexpr const char* COLLECTION_BOX = "lootbox_big";

void DovizudivLootboxRewardDialog::initialize() {
    using Self = DovizudivLootboxRewardDialog;
    DovizudivFarmCommonRewardDialog::initialize();  // without the fireworks of the direct base
    initTouch();
    showCaptions(false);
    getElement("BottomContinue")->setVisible(false);

    _tapsBlocked = player::holdWaitScreen(shell::WaitScreen::Invisible);
    _lootboxAnimation = make<LootboxAnimation>();
    _lootboxAnimation->setName("lootbox");
    // From here on the box has a parent, which the conversions below and restingPlace() need.
    shell::ApplicationLayers::getInstance()->hintsLayer->addChildAt(_lootboxAnimation, 0);
    _lootboxAnimation->addEventListener(LootboxAnimation::COMPLETE_FLY, {this, &Self::completeFlyAnimationHandler});
    _lootboxAnimation->addEventListener(LootboxAnimation::COMPLETE_OPEN, {this, &Self::completeOpenAnimationHandler});
    _lootboxAnimation->addEventListener(LootboxAnimation::COMPLETE, {this, &Self::completeAnimationHandler});

    std::optional<Rectangle> start = params(farm::LOOTBOX_REWARD_DIALOG).iconBounds;
    if (start) {
        // Both corners are converted and then subtracted, so that the size too is in the box's own
        // scale and not in that of the stage.
        const Point corner = _lootboxAnimation->globalToLocal({start->x, start->y});
        const Point size = _lootboxAnimation->globalToLocal({start->right(), start->bottom()}) - corner;
        start = Rectangle{corner.x, corner.y, size.x, size.y};
    }
    _endPoint = restingPlace();
    const std::string& bought = params(farm::LOOTBOX_REWARD_DIALOG).itemName;
    _lootboxAnimation->startAnimation(bought.empty() ? COLLECTION_BOX : bought, start, _endPoint);
}

Point DovizudivLootboxRewardDialog::restingPlace() const {
    return _lootboxAnimation->parent()->globalToLocal(part("ContainerItemReward").localToGlobal({0, -40}));
}

void DovizudivLootboxRewardDialog::onPostResize(int /*width*/, int /*height*/) {
    if (_lootboxAnimation) {
        // The animation keeps flying to the old _endPoint in its own coordinates, so the whole of
        // it is shifted. If the end was (400, 300) and the place is now (450, 280), it moves to
        // (50, -20). _endPoint stays unchanged, so repeated resizes do not add up.
        const Point shift = restingPlace() - _endPoint;
        _lootboxAnimation->setX(shift.x);
        _lootboxAnimation->setY(shift.y);
    }
}

void DovizudivLootboxRewardDialog::showCaptions(bool visible) const {
    getElement("RewardBlockTop")->setVisible(visible);
    part("tfDescr").setVisible(visible);
}

void DovizudivLootboxRewardDialog::completeFlyAnimationHandler(display::Event& /*event*/) {
    _tapsBlocked.release();
    getElement("BottomContinue")->setVisible(true);
    setTfText("BottomContinue.tfContinue.tfContinue",
              text(shell::ApplicationConfig::getInstance().isMobile() ? "open_mobile" : "open"));
}

void DovizudivLootboxRewardDialog::triggered() {
    // The flag is set by the first tap, which opens the box; later taps find it set and go to the
    // base.
    if (std::exchange(_openedLootbox, true)) {
        DovizudivRewardDialog::triggered();
        return;
    }
    _tapsBlocked = player::holdWaitScreen(shell::WaitScreen::Invisible);
    _lootboxAnimation->playOpenAnimation();
}

void DovizudivLootboxRewardDialog::completeOpenAnimationHandler(display::Event& /*event*/) {
    _tapsBlocked.release();
    showCaptions(true);
    initTexts();
    showContainer();
}

void DovizudivLootboxRewardDialog::removeLootbox() {
    // The field is emptied first, so a second call, as from onDesrtoying() after COMPLETE, does
    // nothing. The local reference keeps the box alive while it is removed, even from within its
    // own event.
    if (const auto box = std::exchange(_lootboxAnimation, nullptr)) {
        box->removeFromParent(true);
    }
}

void DovizudivLootboxRewardDialog::onDesrtoying() {
    _tapsBlocked.release();
    removeLootbox();
}

}  // namespace game::dialogs
