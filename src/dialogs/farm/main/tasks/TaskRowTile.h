#pragma once

#include <functional>

#include "animation/SkeletalAnimationClip.h"
#include "dialogs/farm/main/MetagameMainBaseTile.h"
#include "widgets/farm/MetagameIconConinater.h"
#include "widgets/rewards/RewardRow.h"

namespace game::dialogs {

class DovizudivMetagameMainDialog;

/// What the tiles of tasks and of the video share: a picture, a line of text, the rewards, and the way they are ticked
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
    /// The icon of a good.
    void showIconOf(const std::string& goodName) const;
    /// An empty text hides the line.
    void showChapter(const std::string& text) const;
    void showRewards(const player::Rewards& rewards);
    /// One for each reward that is shown.
    std::vector<widgets::RewardAnimationData> rewardFlights() const { return _rewards.flights(); }

    // These need the template "ElementOrderDone".

    void showEmptyCheck() const { checkAnim().gotoAndPlay("AnimCheckEmpty", 1); }
    enum class Payment {
        Done,     ///< the user has the rewards already
        Follows,  ///< once they have landed
    };
    /// A second later the tick appears, the rewards fly away, and completeShowRewards() follows. The dialog stays
    /// locked until the tile is disposed.
    void tickOff(std::vector<widgets::RewardAnimationData> flights, Payment payment,
                 DovizudivMetagameMainDialog& dialog);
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
    DisplayObjectContainer* _rewardContainer = nullptr;
    widgets::RewardRow _rewards;

    std::vector<widgets::RewardAnimationData> _flights;
    Payment _payment = Payment::Follows;
    Hold _screenLock;
    Hold _coinsShown;
};

}  // namespace game::dialogs
