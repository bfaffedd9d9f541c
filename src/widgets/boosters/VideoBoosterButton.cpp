/*
 * Offers a start booster in return for watching a video. setBoosters() stores the offer and starts
 * updateNext(), which keeps rescheduling itself to rotate the icons until stop() breaks the chain.
 * A tap goes through onVideo() to the purchase object, and its success callback selects the
 * booster, reports it and then notifies the dialog. The rotation is only for show: the booster
 * granted is the offer's currentType(), whichever icon is visible at the tap.
 */
#include "widgets/boosters/VideoBoosterButton.h"

#include "display/tree/tweenProperties.h"
#include "match3/boosters/BoosterNames.h"
#include "net/ApiConnector.h"
#include "platform/tween/Delayed.h"
#include "player/M3Repository.h"
#include "player/ads/VideoAdManager.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/commands/LevelCommands.h"

namespace game::widgets {

using player::M3Repository;

const ClassInfo& VideoBoosterButton::info() {
    static const ClassInfo info = ClassInfo::of<VideoBoosterButton, UIButton>("widgets.VideoBoosterButton")
                                      .bind(&VideoBoosterButton::_containerImage, "ContainerImage");
    return info;
}

/// A booster that an earlier video has won doesn't carry over to this level.
void VideoBoosterButton::onUIInitialized() {
    UIButton::onUIInitialized();
    _containerImage->targetSize(100, 100);
    for (const std::string_view name : match3::BoosterNames::START_VIDEO_BOOSTERS_LIST) {
        M3Repository::getInstance().selectedStartBoosters.erase(std::string(name));
    }
    addEventListener(display::Event::TRIGGERED, {this, &VideoBoosterButton::onVideo});
}

void VideoBoosterButton::dispose() {
    // A pending updateNext() call is aimed at this object, so it is cancelled before the base
    // class is disposed.
    stop();
    UIButton::dispose();
}

void VideoBoosterButton::setBoosters(const VideoBoosterInfo& videoInfo, int level) {
    // Without this, the old offer's pending turn would go on beside the new chain, and the icons
    // would change twice per turn.
    stop();
    _videoInfo = videoInfo;
    _level = level;
    _nextNum = 0;
    // updateNext() reads the element at _nextNum without a check, so it must not start on an empty
    // list.
    if (!videoInfo.availableList().empty()) {
        updateNext();
    }
}

bool VideoBoosterButton::isReady() const {
    return _videoInfo && _videoInfo->videoAvailable() && player::VideoAdManager::getInstance().isAvaliable();
}

void VideoBoosterButton::stop() {
    tween::Delayed::killCallsTo(this, &VideoBoosterButton::updateNext);
}

void VideoBoosterButton::updateNext() {
    constexpr double TURN = 1.5;
    constexpr double FADE = 0.3;
    constexpr float FAINT = 0.3F;
    const std::vector<std::string>& boosters = _videoInfo->availableList();
    _containerImage->updateByName(boosters[_nextNum]);
    // A single booster keeps its icon: no fade and no further turn is scheduled.
    if (boosters.size() == 1) {
        return;
    }
    // Wraps at the end: with three boosters the index runs 0, 1, 2, 0.
    _nextNum = (_nextNum + 1) % boosters.size();
    tween::Delayed::call(TURN, this, &VideoBoosterButton::updateNext);
    tween::Tweens::killTweensOf(_containerImage);
    _containerImage->setAlpha(FAINT);
    tween::to(_containerImage, FADE, {{display::ALPHA, 1}});
    // The fade-out starts at 1.5 - 0.3 = 1.2 and ends at 1.5, when the next icon takes over at the
    // same faint alpha and brightens.
    tween::to(_containerImage, FADE, {{display::ALPHA, FAINT}}).delay(TURN - FADE);
}

void VideoBoosterButton::onVideo(display::Event& /*event*/) {
    if (!_videoInfo || !_videoInfo->billingItem()) {
        return;
    }
    player::CategoryInterface::buttonClickState("StartBoosterVideoClick");
    _purchase.watchVideo(_videoInfo->billingItem(), {this, &VideoBoosterButton::onSuccessVideo});
}

void VideoBoosterButton::onSuccessVideo(const player::BillingApiSuccessData& /*data*/) {
    // The selection is stored under the name with the "_video" suffix, while the command below
    // takes the plain type. Both come before the event, so a dialog that starts the level on it
    // finds the booster selected.
    M3Repository::getInstance().selectedStartBoosters[_videoInfo->videoName()] = true;
    net::ApiConnector::getInstance().call(make<player::MethodLevelBooster>(_level, _videoInfo->currentType(), 1, true));
    dispatchEventWith(VIDEO_BOOSTER_SUCCESS);
}

}  // namespace game::widgets
