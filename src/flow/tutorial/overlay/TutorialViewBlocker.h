#pragma once

#include <vector>

#include "display/drawing/Image.h"
#include "display/tree/Sprite.h"

namespace game::flow {

/// An opening in the overlay, in the blocker's coordinates.
struct OverlayHole {
    Rectangle box;
    /// The radius of its corners; an ellipse has none.
    std::optional<float> cornerRadius;
    /// Where touches pass through it; empty for nowhere.
    Rectangle target;
};

/// Darkens the whole window except for some holes, and swallows all touches outside their targets, also while it is
/// still transparent. Overlapping holes merge into one.
class TutorialViewBlocker : public display::Sprite {
public:
    void dispose() override;

    void draw(const std::vector<OverlayHole>& holes);
    /// Removes the overlay.
    void reset();
    bool isDrawn() const { return _shade != nullptr; }
    const std::vector<Rectangle>& targets() const { return _targeted; }

    DisplayObject* hitTest(Point localPoint, bool forTouch) override;

private:
    Ref<display::Image> _shade;
    std::vector<Rectangle> _targeted;
};

}  // namespace game::flow
