#pragma once

#include "player/tasks/TaskData.h"
#include "ui/templates/UIConstructor.h"

namespace game::widgets {

/// One goal of a live event, as the icon of what it collects and a count. Its origin is its top left corner.
class EventGoalItem : public ui::UIConstructor {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    EventGoalItem(player::TaskDataGoal goal, int count) : _goal(std::move(goal)), _count(count) {}
    void construct() override;

    virtual float getActualWidth() const { return 127; }

protected:
    virtual const char* getTemplateName() const { return "LevelRewardItem"; }
    virtual std::string getTfCountText() const { return std::to_string(_count); }
    virtual std::string getRewardGoalIcon() const;

    player::TaskDataGoal _goal;
    int _count;
    DisplayObjectContainer* _containerImageReward = nullptr;
    display::TextField* _tfCount = nullptr;
};

}  // namespace game::widgets
