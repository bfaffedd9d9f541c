#pragma once

#include <span>

#include "player/events/M3EventsGoalProgress.h"
#include "ui/templates/UIConstructor.h"

namespace game::widgets {

/// One goal of a live event, as the icon of what it collects and a count. Its origin is its top left corner.
class EventGoalItem : public ui::UIConstructor {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    EventGoalItem(const player::M3EventsGoalProgress::Goal& goal, const char* templateName)
        : EventGoalItem(goal.progressCount, templateName) {
        _goal = goal.counter.config;
        _event = goal.events.front();
    }
    void construct() override;

    /// Adds the items in a row around the container's origin. Their middles divide `rowWidth` into equal parts.
    static void addInRow(DisplayObjectContainer& container, std::span<const Ref<EventGoalItem>> items, float rowWidth);

protected:
    EventGoalItem(int count, const char* templateName) : _count(count), _templateName(templateName) {}
    virtual void fill();

    int _count;
    DisplayObjectContainer* _containerImageReward = nullptr;
    display::TextField* _tfCount = nullptr;

private:
    player::TaskDataGoal _goal;
    Ref<player::UserTask> _event;
    const char* _templateName;
};

/// One reward of a live event, in the same form.
class EventRewardInfoItem : public EventGoalItem {
public:
    EventRewardInfoItem(std::string itemName, int count)
        : EventGoalItem(count, "ManyItemInfo"), _rewardItemName(std::move(itemName)) {}

private:
    void fill() override;

    std::string _rewardItemName;
};

}  // namespace game::widgets
