#pragma once

#include "player/quests/LeaderboardQuest.h"
#include "ui/scroll/ScrollableItem.h"

namespace game::widgets {

/// A row between the players that shows the first two rewards for reaching a place.
class LeaderboardRewardItem : public ui::UIScrollableItem {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    explicit LeaderboardRewardItem(player::LeaderBoardTaskData task) : _questTask(std::move(task)) {}
    void construct() override;

    /// Shows a reward of the leaderboard quest: its icon in the container, and its amount in the text field.
    static void setReward(UIElement& owner, DisplayObjectContainer* container, display::TextField* textField,
                          const player::Reward& reward);

private:
    void onUIInitialized() override;

    display::TextField* _tfText = nullptr;
    display::TextField* _tfCount1 = nullptr;
    display::TextField* _tfCount2 = nullptr;
    DisplayObjectContainer* _container1 = nullptr;
    DisplayObjectContainer* _container2 = nullptr;
    DisplayObject* _iconPlus = nullptr;

    player::LeaderBoardTaskData _questTask;
};

}  // namespace game::widgets
