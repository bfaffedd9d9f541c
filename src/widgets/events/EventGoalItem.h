#pragma once

#include <span>

#include "player/tasks/TaskData.h"
#include "ui/templates/UIConstructor.h"

namespace game::widgets {

/// One goal of a live event, as the icon of what it collects and a count. Its origin is its top left corner.
class EventGoalItem : public ui::UIConstructor {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    EventGoalItem(player::TaskDataGoal goal, int count, const char* templateName)
        : _goal(std::move(goal)), _count(count), _templateName(templateName) {}
    void construct() override;

    /// Adds the items in a row around the container's origin. Their middles divide `rowWidth` into equal parts.
    static void addInRow(DisplayObjectContainer& container, std::span<const Ref<EventGoalItem>> items, float rowWidth);

protected:
    virtual void fill();

    player::TaskDataGoal _goal;
    int _count;
    DisplayObjectContainer* _containerImageReward = nullptr;
    display::TextField* _tfCount = nullptr;

private:
    const char* _templateName;
};

/// One reward of a live event, in the same form.
class EventRewardInfoItem : public EventGoalItem {
public:
    EventRewardInfoItem(std::string itemName, int count)
        : EventGoalItem({}, count, "ManyItemInfo"), _rewardItemName(std::move(itemName)) {}

private:
    void fill() override;

    std::string _rewardItemName;
};

}  // namespace game::widgets
