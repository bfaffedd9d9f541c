#pragma once

#include "match3/goals/LevelRequirement.h"
#include "ui/templates/UIConstructor.h"

namespace game::screens {

/// One goal on the HUD: its icon, around the item's origin, with the number still needed or a tick. Once the tick is
/// shown the item no longer changes.
class DovizudivRequirementsPanelItem : public ui::UIConstructor {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// With `isInvisibleCounter` it shows the icon alone, as the tasks of a boss fight do.
    DovizudivRequirementsPanelItem(Ref<match3::LevelRequirement> goal, bool isInvisibleCounter)
        : _requirement(std::move(goal)), _isInvisibleCounter(isInvisibleCounter) {}
    void construct() override;

    const match3::LevelRequirement& requirement() const { return *_requirement; }
    DisplayObjectContainer& iconContainer() const { return *_iconContainer; }
    /// Shrinks the icon for a crowded row. The number keeps its size.
    void setIconScale(float scale) { _iconContainer->getChildAt(0)->setScale(scale); }
    /// What is left of a spreading goal; what was collected of any other.
    int count() const { return _curCount; }
    void setCount(int count);
    bool isCompleted() const { return _coompleted; }

private:
    int stillNeeded() const;
    void updateView();

    display::TextField* _tfCount = nullptr;
    DisplayObjectContainer* _iconContainer = nullptr;
    DisplayObject* _checkContainer = nullptr;
    DisplayObject* _countContainer = nullptr;

    Ref<match3::LevelRequirement> _requirement;
    bool _isInvisibleCounter;
    int _curCount = 0;
    bool _coompleted = false;
};

}  // namespace game::screens
