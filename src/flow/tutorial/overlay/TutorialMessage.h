#pragma once

#include <functional>
#include <vector>

#include "flow/tutorial/overlay/TutorialIconAnimated.h"
#include "player/tutorial/TutorialActionsData.h"
#include "ui/elements/UIButton.h"
#include "ui/templates/UIConstructor.h"

namespace game::flow {

/// A character with a speech bubble. Its origin is the character's middle; the bubble stands on the side that the data
/// names. Where it would leave the screen or cover a hole of the overlay, it is pushed away.
class TutorialMessage : public ui::UIConstructor {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// The data's point is in the target's coordinates. Without a target it is in cells of the grid if the data says
    /// `cellPivot`, and else a point of the safe area. With `onClick` there is an OK button, which doesn't hide it.
    void show(std::string_view text, const player::TutorialActionDialogData& data, Ref<DisplayObject> target,
              Delegate<void()> onClick, Ref<DisplayObject> grid);
    void hide();
    bool showed() const { return _data.has_value(); }
    bool hasButton() const { return static_cast<bool>(_onClick); }

    /// Finds the holes that it must not cover, in the parent's coordinates.
    void keepClearOf(std::function<std::vector<Rectangle>()> findHoles) { _findHoles = std::move(findHoles); }
    void updateTarget(Ref<DisplayObject> target) { _target = std::move(target); }
    /// Dispatches Event::RESIZE.
    void updatePosition();
    /// Does what the OK button does, if there is one.
    void click();
    /// The same for a tap beside the message. In the first second it counts for nothing: a player who is still tapping
    /// a speech or a dialog away would miss the message.
    void clickBeside();
    /// Whether the last message has clicked itself.
    bool isLastTimeTimeOut() const { return _isLastTimeTimeOut; }

    /// What the character and the bubble cover, in the parent's coordinates.
    Rectangle visibleBounds() const;

protected:
    void onLangChanged() override;

private:
    /// The settings for the present shape of the screen.
    struct Layout {
        Point point;
        std::string_view direction;
        bool flip;
        int scalePercent;
    };

    void createTemplate();
    Layout layout() const;
    Point placeOf(Point point) const;
    void placeBubble(std::string_view direction);
    void keepOnScreen();
    void keepHolesFree();

    ui::UIButton* _button = nullptr;
    DisplayObjectContainer* _icon = nullptr;
    DisplayObject* _messageBlock = nullptr;
    display::TextField* _messageText = nullptr;
    std::vector<Ref<TutorialIconAnimated>> _icons;

    std::optional<player::TutorialActionDialogData> _data;
    std::function<std::vector<Rectangle>()> _findHoles = [] { return std::vector<Rectangle>(); };
    Ref<DisplayObject> _target;
    Ref<DisplayObject> _grid;
    Delegate<void()> _onClick;
    tween::Tween _autoClose;
    tween::Tween _firstSecond;
    bool _isNew = false;
    bool _isLastTimeTimeOut = false;
};

}  // namespace game::flow
