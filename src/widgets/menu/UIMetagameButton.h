#pragma once

#include "platform/base/Hold.h"
#include "ui/elements/UIButton.h"
#include "widgets/panels/IRewardPanel.h"

namespace game::widgets {

/// The button that leads to the farm. It counts the player's farm stars against those that the cheapest open task
/// needs, has an arrow point at it when they suffice, and gets a badge when something on the farm waits to be
/// collected. Its owner handles the tap.
class UIMetagameButton : public ui::UIButton, public IRewardPanel {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    UIMetagameButton() { setScalePivot(1, 1); }

    DisplayObject* getTargetIcon() const override { return _btnInfo; }

    /// The counter leaves out stars that are still flying to the button.
    void onStartStarAnimation(int newStars);
    void onEndStarAnimation() { onStartStarAnimation(0); }

    /// The reward layer's copy of the button never shows the arrow.
    void setOnRewardLayer();

protected:
    void onUIInitialized() override;
    void onDesrtoying() override;
    void onLangChanged() override { update(); }

private:
    void checkFarm();
    void onStarsChanged(events::Event& /*event*/) { update(); }
    void update();
    void setArrowShown(bool isShown);

    DisplayObject* _btnInfo = nullptr;
    DisplayObject* _animationArrow = nullptr;
    display::TextField* _tfStars = nullptr;
    int _animationStars = 0;
    bool _isOnRewardLayer = false;
    Hold _hearingStars;
    Hold _hearingLessons;
    Hold _arrowRegistration;
};

}  // namespace game::widgets
