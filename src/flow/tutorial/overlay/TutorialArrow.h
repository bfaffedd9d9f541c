#pragma once

#include "player/tutorial/TutorialActionsData.h"
#include "ui/templates/UIConstructor.h"

namespace game::flow {

/// An arrow that bobs towards a point of a display object, of the board or of the screen.
class TutorialArrow : public ui::UIConstructor {
public:
    /// The data's point is in the target's coordinates. Without a target it is a cell of the grid if the data says
    /// `cellPivot`, and else a point of the screen.
    TutorialArrow(player::TutorialActionArrowData data, Ref<DisplayObject> target, Ref<DisplayObject> grid)
        : _data(std::move(data)), _target(std::move(target)), _grid(std::move(grid)) {}
    void construct() override;

    /// Also gives the arrow the scale that its target has on the screen. Needs a parent.
    void updatePosition();
    /// May be null.
    DisplayObject* target() const { return _target.get(); }

private:
    player::TutorialActionArrowData _data;
    Ref<DisplayObject> _target;
    Ref<DisplayObject> _grid;
};

}  // namespace game::flow
