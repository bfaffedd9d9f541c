#pragma once

#include <array>
#include <optional>
#include <string>

#include "platform/tween/Tween.h"
#include "ui/elements/UIElement.h"

namespace game::ui {

/// The button of templates. It draws nothing itself: for each state it shows the child "up", "over", "down" or
/// "disabled" and the text field "tfLabel_" + state; a state without its own shows "up" and "tfLabel". A button without
/// a "down" child shrinks while it is pressed.
class UIButton : public UIElement {
public:
    void construct() override;
    void dispose() override;

    /// Looks for its children again. The template engine calls it after each build.
    virtual void updateStates();

    /// The text of all its labels.
    std::string label() const { return _label.value_or(""); }
    void setLabel(std::string_view text);

    /// The way to move a button: after setX() and setY() alone, the next press puts it back.
    void setPosition(float x, float y);
    /// The point that stays still while the button shrinks, in fractions of its size.
    void setScalePivot(float x, float y) { _scalePivot = {x, y}; }
    float scaleWhenDown() const { return _scaleWhenDown; }
    void setScaleWhenDown(float factor);

    /// The child that is shown in a state; null where the state has none.
    DisplayObject* stateLook(State state) const { return _looks[static_cast<size_t>(state)].get(); }

protected:
    void onPositionUpdated() override { _normalPosition = {x(), y()}; }
    void refreshState() override;
    /// Hides the looks of all states, then shows this one, or "up" in place of null.
    virtual void setStateTexture(DisplayObject* look);

private:
    static constexpr size_t STATES = 4;

    void updateLabels();
    void setStateLabel(display::TextField* field);
    Point normalScale() const;
    Point getDownPos();
    void shrink();

    std::array<Ref<DisplayObject>, STATES> _looks;
    std::array<Ref<display::TextField>, STATES> _labels;
    std::optional<std::string> _label;
    Point _normalPosition;
    Point _scalePivot{0.5F, 0.5F};
    float _scaleWhenDown = 1;
    bool _useScaleWhenDown = false;
    tween::Tween _pressTween;
};

/// A button with one more look, the child "active", which it shows in every state while it is active. For menus.
class UIActiveButton : public UIButton {
public:
    bool active() const { return _isActive; }
    void setActive(bool active);
    void updateStates() override;

protected:
    void setStateTexture(DisplayObject* look) override;

private:
    Ref<DisplayObject> _activeState;
    bool _isActive = false;
};

/// Clicks like a button, and has no looks, labels or shrinking.
class UISimpleButton : public UIElement {
public:
    void construct() override;
};

/// The type of buttons that buy, or lead out of the game. It behaves as any other.
class UISecurityButton : public UIButton {};

}  // namespace game::ui
