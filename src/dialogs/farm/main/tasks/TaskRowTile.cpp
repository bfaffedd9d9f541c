/*
 * Fills the parts that task rows share and runs the sequence that ticks a row off. The sequence is
 * a chain of callbacks: tickOff() stores the flights and takes the holds, a delay leads to
 * showComplete(), the end of the tick to onCheckAnimationComplete(), and the landing to
 * completeShowRewards(), which subclasses may override. Since the tile can be disposed between two
 * steps, dispose() cancels the delay and the last step checks disposed().
 */
#include "dialogs/farm/main/tasks/TaskRowTile.h"

#include <algorithm>
#include <stdexcept>

#include "dialogs/farm/main/DovizudivMetagameMainDialog.h"
#include "platform/tween/Delayed.h"
#include "services/sound/SoundManager.h"
#include "services/text/T.h"
#include "widgets/farm/MetaItemCount.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

namespace {

constexpr float ICON_SIZE = 128;

class TaskReward : public widgets::MetaItemCount {
    const char* getTemplateName() const override { return "TaskReward"; }
    float getIconContainerSize() const override { return 56; }
    void initIcon(const std::string& iconName) override { _icon->updateByName(iconName); }
};

}  // namespace

const ClassInfo& TaskRowTile::info() {
    static const ClassInfo info = ClassInfo::of<TaskRowTile, UIOrientation>("dialogs.TaskRowTile")
                                      .bind(&TaskRowTile::_containerImage, "ContainerImage")
                                      .bind(&TaskRowTile::_subtitile, "SubtitileBackBg")
                                      .bind(&TaskRowTile::_chapter, "tfChapter")
                                      .bind(&TaskRowTile::_tfDescr, "tfDescr")
                                      .bind(&TaskRowTile::_tfRewardTitle, "tfRewardTitle")
                                      .bind(&TaskRowTile::_rewardContainer, "ContainerImageReward");
    return info;
}

void TaskRowTile::dispose() {
    // The delayed call aims at this object, so it is cancelled before anything else is torn down;
    // otherwise a row removed within that second would still play its sound and tick.
    tween::Delayed::killCallsTo(this, &TaskRowTile::showComplete);
    _coinsShown.release();
    _screenLock.release();
    MetagameMainBaseTile::dispose();
}

void TaskRowTile::showIcon(const std::string& pathOrName) const {
    _containerImage->targetSize(ICON_SIZE, ICON_SIZE);
    _containerImage->updateByUrl(pathOrName);
}

void TaskRowTile::showIconOf(const std::string& goodName) const {
    _containerImage->targetSize(ICON_SIZE, ICON_SIZE);
    _containerImage->updateByName(goodName);
}

void TaskRowTile::showChapter(const std::string& text) const {
    setTfObjectText(_chapter, text, !text.empty());
    _subtitile->setVisible(!text.empty());
}

void TaskRowTile::showRewards(const player::Rewards& rewards) {
    setTfObjectText(_tfRewardTitle, services::T::domainText("builder", "reward"), !rewards.empty());
    // From three rewards on, half the number, rounded up, goes in a line, so that two lines hold
    // them: 3 rewards give 2 columns, 5 give 3. One or two rewards pass 0.
    const size_t columns = rewards.size() > 2 ? (rewards.size() + 1) / 2 : 0;
    _rewards.show<TaskReward>(*_rewardContainer, rewards,
                              {.step = 66, .columns = columns, .maxWidth = 118, .maxHeight = 92});
}

animation::SkeletalAnimationClip& TaskRowTile::checkAnim() const {
    auto* const clip = getElement<animation::SkeletalAnimationClip>("animation_AnimCheckComplete");
    return clip ? *clip : throw std::runtime_error("The tile has no check animation");
}

void TaskRowTile::tickOff(std::vector<widgets::RewardAnimationData> flights, Payment payment,
                          DovizudivMetagameMainDialog& dialog) {
    _flights = std::move(flights);
    _payment = payment;
    const auto isCoins = [](const widgets::RewardAnimationData& flight) {
        return flight.name == player::RewardNames::COINS || flight.name == "coin_one";
    };
    // One flight of coins is enough to have the dialog show its coins; the hold stays in the
    // member until dispose().
    if (std::ranges::any_of(_flights, isCoins)) {
        _coinsShown = dialog.showCoins();
    }
    _screenLock = dialog.lockScreen();
    tween::Delayed::call(1, this, &TaskRowTile::showComplete);
}

void TaskRowTile::showComplete() {
    services::SoundManager::getInstance()->playSound("finish_quest");
    checkAnim().gotoAndPlay("AnimCheckComplete", 1, {this, &TaskRowTile::onCheckAnimationComplete});
}

void TaskRowTile::onCheckAnimationComplete() {
    // With nothing to fly there is no landing to wait for, so the last step is called directly and
    // the tile still finishes.
    if (_flights.empty()) {
        onRewardLanded();
        return;
    }
    // The dialog is locked, but for its cross.
    widgets::RewardEffectsLayer::getInstance().showRewards(std::exchange(_flights, {}),
                                                           {.paidAtTheEnd = _payment == Payment::Follows,
                                                            .blockUI = false,
                                                            .onComplete = {this, &TaskRowTile::onRewardLanded}});
    // Checked again because the landing callback leads to listeners that may dispose the tile. The
    // row's own icons are hidden, as the flying ones take their place.
    if (!disposed()) {
        _rewardContainer->setVisible(false);
    }
}

void TaskRowTile::onRewardLanded() {
    // The effects layer is shared and can outlive the tile. A tile disposed in mid-flight stops
    // here, so TICKED_OFF is not sent for it.
    if (!disposed()) {
        completeShowRewards();
    }
}

}  // namespace game::dialogs
