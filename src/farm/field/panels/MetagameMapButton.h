#pragma once

#include <vector>

#include "platform/tween/Tween.h"
#include "ui/elements/UIButton.h"

namespace game::farm {

/// Leads from the farm back to the map, or to the first level. It has an arrow when the player has to go and earn
/// stars, and pulses while the player is idle.
class MetagameMapButton : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

private:
    void onUIInitialized() override;
    void onLangChanged() override;
    void onDesrtoying() override;

    static void backHandler();
    void updateArrow();
    void setArrowShown(bool isShown);

    void InactiveCallback();
    void activeCallback();
    void updateAnimation();
    void stopAnimationSlow();

    ui::UIButton* _buttonBack = nullptr;
    display::TextField* _textReturn = nullptr;
    display::TextField* _textLevel = nullptr;
    DisplayObject* _animationArrow = nullptr;

    std::vector<Hold> _listening;
    Hold _arrowRegistration;
    tween::Tween _pulse;
    tween::Tween _settling;
    bool _isPlayerIdle = false;
    bool _isSentForStars = false;  // until the next dialog opens
};

}  // namespace game::farm
