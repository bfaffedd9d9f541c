#pragma once

#include <string>

#include "platform/tween/IAnimatable.h"
#include "ui/templates/UIOrientation.h"

namespace game::farm {

/// A bubble with a text, whose tip is its origin. Near a side of the screen the bubble stays on it, and only the tip
/// goes on to the origin. It asks to be closed, with a bubbling Event::CLOSE, when it is tapped and every three
/// seconds.
class SingleTextTooltip : public ui::UIOrientation, public tween::IAnimatable {
public:
    /// Without a text it says that a place is still locked. With `up` its tip points upwards.
    explicit SingleTextTooltip(std::string text = {}, bool up = false, bool dispatchClose = true)
        : _text(std::move(text)), _up(up), _dispatchClose(dispatchClose) {}
    void construct() override;
    void dispose() override;

    void setText(std::string text);
    void triggered() override;
    void advanceTime(float time) override;

private:
    void onTemplateChanged() override;
    void keepOnScreen();

    std::string _text;
    bool _up;
    bool _dispatchClose;
    float _totalTime = 0;
    DisplayObject* _tail = nullptr;
    float _tailX = 0;  // in the template
    float _tipX = 0;
    float _shownX = 0;
};

}  // namespace game::farm
