#pragma once

#include <functional>

#include "animation/SkeletalAnimationClip.h"
#include "dialogs/farm/main/MetagameMainBaseTile.h"
#include "player/rewards/RewardAnimationData.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::dialogs {

/// What the tiles of tasks and of the video share: a picture, a line of text, a reward, and the way they are ticked
/// off.
class TaskRowTile : public MetagameMainBaseTile {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Bubbles from a tile whose reward has landed.
    inline static const display::EventType TICKED_OFF = "tickedOff";

    void dispose() override;

protected:
    using MetagameMainBaseTile::MetagameMainBaseTile;

    void showIcon(const std::string& pathOrName) const;
    /// An empty text hides the line.
    void showChapter(const std::string& text) const;
    void showReward(const std::string& iconName, int count) const;

    // These need the template "ElementOrderDone".

    void showEmptyCheck() const { checkAnim().gotoAndPlay("AnimCheckEmpty", 1); }
    /// A second later the tick appears, the reward flies away, and completeShowRewards() follows. The tile keeps the
    /// lock until it is disposed.
    void tickOff(player::RewardAnimationData reward, Hold screenLock);
    virtual void completeShowRewards() { dispatchEventWith(TICKED_OFF, true); }

    display::TextField* _tfDescr = nullptr;

private:
    animation::SkeletalAnimationClip& checkAnim() const;
    void showComplete();
    void onCheckAnimationComplete();
    void onRewardLanded();

    widgets::MetagameIconConinater* _containerImage = nullptr;
    DisplayObject* _subtitile = nullptr;
    display::TextField* _chapter = nullptr;
    display::TextField* _tfRewardTitle = nullptr;
    display::TextField* _tfRewardCount = nullptr;
    widgets::MetagameIconConinater* _rewardContainer = nullptr;

    player::RewardAnimationData _flight;
    Hold _screenLock;
};

}  // namespace game::dialogs
