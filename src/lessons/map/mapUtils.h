// The helpers of actions on the map.
#pragma once

#include "flow/tutorial/TutorialActionUtil.h"
#include "ui/elements/UIButton.h"

namespace game::screens {
class MapState;
}

namespace game::lessons {

/// Null unless the map is on the screen.
screens::MapState* shownMap();
/// An arrow at a point of the target, which comes from this side, such as "TOP".
flow::ShowArrowData arrowAt(const Ref<display::DisplayObject>& target, Point point, std::string_view side);
/// Plays the sound with which a lesson reveals something new.
void playRevealSound();

/// Shows the action's message at a target, which may be null.
class MapDialogUtil : public flow::TutorialActionUtil {
public:
    explicit MapDialogUtil(Ref<display::DisplayObject> target = nullptr) : _target(std::move(target)) {}

protected:
    void execute() override;
    void onDispose() override { view().hideDialog(); }
    /// The lessonText() named TYPE_ACTION_replayN, from the lesson's type and period; the last two are optional.
    virtual std::string domainText() const;
    /// The ACTION in the text's name.
    virtual std::string getActionType() const { return actionsData().booster; }

    Ref<display::DisplayObject> _target;
};

/// Points at the menu's button for the bonus location and at its gate, to which it scrolls the map.
class BonusLocationSelectUtill : public flow::TutorialActionUtil {
private:
    void execute() override;
    void resize() override;

    Ref<display::DisplayObject> _gate;
};

/// Cuts a round hole around a button; with `animate` it shrinks into its place.
class DrawBlockerCircleForMetaButtonUtill : public flow::TutorialActionUtil {
public:
    DrawBlockerCircleForMetaButtonUtill(Ref<ui::UIButton> target, bool animate, Point shift = {})
        : _target(std::move(target)), _animate(animate), _shift(shift) {}

private:
    void execute() override;

    Ref<ui::UIButton> _target;
    bool _animate;
    Point _shift;
};

/// The same, a little further up and to the left.
class DrawBlockerCircleMainButtonUtill : public DrawBlockerCircleForMetaButtonUtill {
public:
    DrawBlockerCircleMainButtonUtill(Ref<ui::UIButton> target, bool animate)
        : DrawBlockerCircleForMetaButtonUtill(std::move(target), animate, {-20, -15}) {}
};

/// Cuts a rounded rectangle around a button.
class DrawBlockerForButtonUtill : public flow::TutorialActionUtil {
public:
    explicit DrawBlockerForButtonUtill(Ref<ui::UIButton> target) : _target(std::move(target)) {}

private:
    void execute() override;

    Ref<ui::UIButton> _target;
};

/// Puts the skip button where the action wants it, or else into its usual corner.
class SkipSettingsUtill : public flow::TutorialActionUtil {
private:
    void execute() override;
};

/// Reports the start of an action that has an analytics key. The lesson reports its end.
class MapAnalyticsSendStartStepUtil : public flow::TutorialActionUtil {
private:
    void execute() override;
};

}  // namespace game::lessons
