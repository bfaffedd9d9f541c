// The tiles of the row that offers coins for a video, as if that were a task. The video's purchase grants the reward.
#pragma once

#include "dialogs/farm/main/tasks/TaskRowTile.h"
#include "player/rewards/RewardRoll.h"

namespace game::dialogs {

class DovizudivMetagameMainDialog;

class MetagameVideoTileBase : public TaskRowTile {
public:
    void updateView() override;

protected:
    using TaskRowTile::TaskRowTile;

    /// The reward of the video; an item without a name where the shop has no such video.
    static player::RewardItem getReward();
};

class MetagameVideoFakeTaskTile : public MetagameVideoTileBase {
public:
    explicit MetagameVideoFakeTaskTile(Delegate<void()> onVideoSuccess)
        : MetagameVideoTileBase("ElementVideoQuest"), _onVideoSuccess(std::move(onVideoSuccess)) {}

    void updateView() override;

private:
    Delegate<void()> _onVideoSuccess;
};

class MetagameVideoFakeTaskCompleteTile : public MetagameVideoTileBase {
public:
    explicit MetagameVideoFakeTaskCompleteTile(DovizudivMetagameMainDialog& dialog)
        : MetagameVideoTileBase("ElementOrderDone"), _dialog(dialog) {}

    void updateView() override;

private:
    DovizudivMetagameMainDialog& _dialog;
};

}  // namespace game::dialogs
