#pragma once

#include "display/text/TextField.h"
#include "display/tree/Sprite.h"

namespace game::match3 {
class LevelRequirement;
}

namespace game::sample {

/// A goal's picture, and under it the remaining count, or a tick. The picture's middle is its position.
class GoalItem : public display::Sprite {
public:
    explicit GoalItem(Ref<match3::LevelRequirement> goal) : _goal(std::move(goal)) {}
    void construct() override;

    const match3::LevelRequirement& requirement() const { return *_goal; }
    int left() const { return _left; }
    void setLeft(int left);

private:
    std::string textFor(int left) const;

    Ref<match3::LevelRequirement> _goal;
    int _left = 0;
    Ref<DisplayObject> _icon;
    Ref<display::TextField> _count;
    Ref<DisplayObject> _tick;
};

}  // namespace game::sample
