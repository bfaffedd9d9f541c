/*
 * Leads a reward dialog from its opening to its closing. initialize() loads the pictures, wires
 * both buttons and then prepares texts, chest and rewards, with the row built but hidden. When the
 * opening tween ends, the row pops in while the chest opens and shrinks away. Both buttons lead to
 * startClose(), which sets _isLeaving, puts the animations in their final state and hands the
 * flights kept by initRewards() to the effects layer. The dialog closes once that layer reports
 * that it is done.
 */
#include "dialogs/farm/rewards/DovizudivFarmCommonRewardDialog.h"

#include "assets/libraries/AssetManager.h"
#include "display/tree/tweenProperties.h"
#include "farm/model/statistics/CategoryMetagame.h"
#include "platform/tween/Tweens.h"
#include "services/sound/SoundManager.h"
#include "ui/elements/whenClicked.h"
#include "widgets/farm/MetaItemCount.h"
#include "widgets/rewards/FireworksAnimation.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

void DovizudivFarmCommonRewardDialog::initialize() {
    loadImageToContainer("PopupCanvas.ContainerMetaLevelUpBg", "misc/dialogs/levelUp.png", "center", "center");
    loadImageToContainer("PopupCanvas.ContainerMetaLevelUpRewardBg", "misc/dialogs/levelUpReward.png", "center",
                         "center");
    const auto leaveBy = [this](std::string_view path, const char* reportedAs) {
        ui::whenClicked(this, getButton(path), [this, reportedAs] {
            farm::CategoryMetagame::trackDialog(reportedAs);
            startClose();
        });
    };
    leaveBy("TopRightBlock.ButtonClose", "CloseClick");
    leaveBy("PopupCanvas.ButtonGo", "ContinueClick");
    initTexts();
    initChest();
    initRewards(getRewardDrop());
    services::SoundManager::getInstance()->playSound("new_level");
    farm::CategoryMetagame::trackDialog("open");
}

void DovizudivFarmCommonRewardDialog::initChest() {
    DisplayObjectContainer* const container = getContainer("PopupCanvas.ContainerItemReward");
    // The chest is optional. If the template has no container for it, _chest stays null, and
    // openChest() and startClose() pass over it.
    _chest = container ? assets::AssetManager::getByName("common")->createSkeletalAnimationClip("BonusChest") : nullptr;
    if (_chest) {
        _chest->gotoAndPlay("bonusChestIdle");
        container->addChild(_chest);
        container->touchable = false;
    }
}

void DovizudivFarmCommonRewardDialog::initRewards(const player::RewardResults& rewardDrop) {
    player::Rewards gains;
    for (const player::RewardResult& result : rewardDrop) {
        // Results with a quantity of zero or less get no tile and no flight.
        if (result.quantity >= 1) {
            gains.push_back({result.itemName, result.quantity});
        }
    }
    auto& container = part<DisplayObjectContainer>("ContainerItems");
    // A few rewards would look lost on the whole screen, and many would be tiny in one line.
    constexpr size_t LONGEST_LINE = 5;
    // Both divisions round up, which keeps the lines nearly even. Seven rewards give (7 + 4) / 5 =
    // 2 lines and (7 + 1) / 2 = 4 columns, so 4 and 3 tiles instead of 5 and 2. With no rewards
    // there are 0 lines, and the check below avoids a division by zero.
    const size_t lines = (gains.size() + LONGEST_LINE - 1) / LONGEST_LINE;
    const size_t columns = lines > 0 ? (gains.size() + lines - 1) / lines : 0;
    _row.show<widgets::MetaItemCount>(
        container, gains,
        {.step = 130, .columns = columns, .lineStep = 155, .maxWidth = 728, .maxHeight = 350, .maxScale = 1.4F});
    for (const Ref<widgets::ItemCount>& item : _row.items()) {
        item->glow(true);
    }
    _rewardAnimationItems = _row.flights();
    container.setVisible(false);
}

void DovizudivFarmCommonRewardDialog::completeTweenOpen() {
    NoticeDialog::completeTweenOpen();
    // The player may press a button while the dialog is still opening. startClose() has then
    // already settled the row, and a pop-in now would shrink it to nothing again during the
    // flight.
    if (!_isLeaving) {
        startAnimation();
    }
}

void DovizudivFarmCommonRewardDialog::startAnimation() {
    if (!_isLeaving) {
        showContainer();
        openChest();
    }
}

void DovizudivFarmCommonRewardDialog::showContainer() {
    popIn(part("ContainerItems"));
}

void DovizudivFarmCommonRewardDialog::popIn(DisplayObject& row) {
    row.setVisible(true);
    // The row is visible from here on but has no size, so nothing shows during the half second of
    // delay. It reaches full size 1.1 seconds after the call.
    row.setScale(0);
    row.setAlpha(0.5F);
    tween::to(&row, 0.6, {{display::SCALE, 1}, {display::ALPHA, 1}}).delay(0.5);
}

void DovizudivFarmCommonRewardDialog::endPopIn(DisplayObject& row) {
    // The tween has to go first, or it would keep writing its own scale and opacity over the
    // values set below. This also works for a row that has never popped in: it simply appears.
    tween::Tweens::killTweensOf(&row);
    row.setVisible(true);
    row.setScale(1);
    row.setAlpha(1);
}

void DovizudivFarmCommonRewardDialog::openChest() {
    if (_chest) {
        _chest->gotoAndPlay("bonusChestOpen");
        // Shrinks from 0.3 to 0.9 seconds, so the chest is already getting smaller when the row,
        // started just before, begins to grow at 0.5.
        tween::to(_chest, 0.6, {{display::SCALE, 0}}).delay(0.3).onComplete(this, [this] {
            _chest->setVisible(false);
        });
    }
}

void DovizudivFarmCommonRewardDialog::fireworks() {
    // Callers may delay this call, so the dialog can be closed by the time it comes.
    if (closed()) {
        return;
    }
    const auto layer = make<widgets::FireworksAnimation>();
    layer->touchable = false;
    // Index 0 puts the fireworks behind the dialog's other children.
    addChildAt(layer, 0);
    const float scale = resizer().scaleStage();
    layer->startAnimation(
        {.area = {0, 0, resizer().stageWidth() * scale, resizer().stageHeight() * scale}, .centerEmptySize = 300});
}

void DovizudivFarmCommonRewardDialog::startClose() {
    // The first call finds false and goes on, and later ones find true and return. A second tap
    // therefore cannot start the flight again or close the dialog twice.
    if (std::exchange(_isLeaving, true)) {
        return;
    }
    endPopIn(part("ContainerItems"));
    if (_chest) {
        // The chest may be idle, waiting or half shrunk at this moment, so it is hidden directly
        // and not left to the tween's completion.
        tween::Tweens::killTweensOf(_chest.get());
        _chest->setVisible(false);
    }
    // The panels that count the rewards appear over the title.
    for (const char* const title : {"RewardBlockTop", "PopupCanvas.RewardBlockTop"}) {
        // The title may sit at either path, depending on the template, and a path that is not
        // there is skipped.
        if (DisplayObject* const ribbon = getElement(title)) {
            tween::to(ribbon, 0.3, {{display::ALPHA, 0}});
        }
    }
    widgets::RewardEffectsLayer::getInstance().showRewards(
        _rewardAnimationItems,
        {.settings = getRewardEffectsSettings(), .onComplete = {this, &DialogWindowScenery::close}});
}

}  // namespace game::dialogs
