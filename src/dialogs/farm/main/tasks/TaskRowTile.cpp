#include "dialogs/farm/main/tasks/TaskRowTile.h"

#include <stdexcept>

#include "platform/tween/Delayed.h"
#include "services/sound/SoundManager.h"
#include "services/text/T.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

const ClassInfo& TaskRowTile::info() {
    static const ClassInfo info = ClassInfo::of<TaskRowTile, UIOrientation>("dialogs.TaskRowTile")
                                      .bind(&TaskRowTile::_containerImage, "ContainerImage")
                                      .bind(&TaskRowTile::_subtitile, "SubtitileBackBg")
                                      .bind(&TaskRowTile::_chapter, "tfChapter")
                                      .bind(&TaskRowTile::_tfDescr, "tfDescr")
                                      .bind(&TaskRowTile::_tfRewardTitle, "tfRewardTitle")
                                      .bind(&TaskRowTile::_tfRewardCount, "tfRewardCount")
                                      .bind(&TaskRowTile::_rewardContainer, "ContainerImageReward");
    return info;
}

void TaskRowTile::dispose() {
    tween::Delayed::killCallsTo(this, &TaskRowTile::showComplete);
    _screenLock.release();
    MetagameMainBaseTile::dispose();
}

void TaskRowTile::showIcon(const std::string& pathOrName) const {
    _containerImage->targetSize(128, 128);
    _containerImage->updateByUrl(pathOrName);
}

void TaskRowTile::showChapter(const std::string& text) const {
    setTfObjectText(_chapter, text, !text.empty());
    _subtitile->setVisible(!text.empty());
}

void TaskRowTile::showReward(const std::string& iconName, int count) const {
    setTfObjectText(_tfRewardTitle, services::T::domainText("builder", "reward"), count > 0);
    setTfObjectText(_tfRewardCount, std::to_string(count), count > 0);
    _rewardContainer->targetSize(56, 56);
    _rewardContainer->updateByName(iconName);
}

animation::SkeletalAnimationClip& TaskRowTile::checkAnim() const {
    auto* const clip = getElement<animation::SkeletalAnimationClip>("animation_AnimCheckComplete");
    return clip ? *clip : throw std::runtime_error("The tile has no check animation");
}

void TaskRowTile::tickOff(player::RewardAnimationData reward, Hold screenLock) {
    _flight = std::move(reward);
    _screenLock = std::move(screenLock);
    tween::Delayed::call(1, this, &TaskRowTile::showComplete);
}

void TaskRowTile::showComplete() {
    services::SoundManager::getInstance()->playSound("finish_quest");
    checkAnim().gotoAndPlay("AnimCheckComplete", 1, {this, &TaskRowTile::onCheckAnimationComplete});
}

void TaskRowTile::onCheckAnimationComplete() {
    if (_flight.count <= 0) {
        onRewardLanded();
        return;
    }
    player::RewardAnimationData flight = std::exchange(_flight, {});
    flight.startDisplayObject = refTo(_rewardContainer);
    widgets::RewardEffectsLayer::getInstance().showRewards({flight},
                                                           {.onComplete = {this, &TaskRowTile::onRewardLanded}});
    if (!disposed()) {
        _tfRewardCount->setVisible(false);
        _rewardContainer->setVisible(false);
    }
}

void TaskRowTile::onRewardLanded() {
    if (!disposed()) {
        completeShowRewards();
    }
}

}  // namespace game::dialogs
