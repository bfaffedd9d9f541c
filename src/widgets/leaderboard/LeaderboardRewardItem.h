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

private:
    void onUIInitialized() override;
    void setReward(DisplayObjectContainer* container, display::TextField* textField, const player::Reward& reward);

    display::TextField* _tfText = nullptr;
    display::TextField* _tfCount1 = nullptr;
    display::TextField* _tfCount2 = nullptr;
    DisplayObjectContainer* _container1 = nullptr;
    DisplayObjectContainer* _container2 = nullptr;
    DisplayObject* _iconPlus = nullptr;

    player::LeaderBoardTaskData _questTask;
};

}  // namespace game::widgets
