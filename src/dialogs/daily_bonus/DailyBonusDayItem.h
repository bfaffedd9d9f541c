#pragma once

#include "animation/SkeletalAnimationClip.h"
#include "player/user/DailyBonusData.h"
#include "ui/templates/UIOrientation.h"

namespace game::dialogs {

/// Today's reward: its picture and its amount.
class DailyBonusCurrentDayItem : public ui::UIOrientation {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void setData(const player::DailyBonusDayData& day);
    DisplayObjectContainer& getIconContainer() const { return *_containerImage; }

private:
    DisplayObjectContainer* _containerImage = nullptr;
    display::TextField* _tfCount = nullptr;
};

/// The present of a day that has come: empty for a past day, and bouncing until it is opened for today.
class DailyBonusDayItem : public display::Sprite {
public:
    explicit DailyBonusDayItem(int index) : _index(index) {}
    void construct() override;

    /// Makes it today's present, with this reward inside.
    void setCurrentDay(const player::DailyBonusDayData& day);
    /// Opens today's present.
    void startAnimation(Delegate<void()> onOpened);
    DisplayObjectContainer& getIconContainer() const { return _currentDay->getIconContainer(); }

private:
    void playIdle();

    int _index;
    Ref<animation::SkeletalAnimationClip> _clip;
    Ref<DailyBonusCurrentDayItem> _currentDay;
    Delegate<void()> _onOpened;
};

}  // namespace game::dialogs
