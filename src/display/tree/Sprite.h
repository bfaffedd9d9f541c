#pragma once

#include <optional>

#include "display/tree/DisplayObjectContainer.h"

namespace game::display {

class Quad;

/// The plain container, which can cut its content to a rectangle.
class Sprite : public DisplayObjectContainer {
public:
    Sprite();
    ~Sprite() override;
    void dispose() override;
    void resetToOrigin() override;

    /// In the sprite's own coordinates. Touches outside of it miss the content too.
    const std::optional<Rectangle>& clipRect() const { return _clipRect; }
    void setClipRect(const std::optional<Rectangle>& rectangle);

    void setTarnLayer(int layer) override;
    DisplayObject* hitTest(Point localPoint, bool forTouch) override;

protected:
    void UpdateDrawIndex() override;
    uint8_t ownClipping() const override;

private:
    void setClipping();
    void releaseMask();

    std::optional<Rectangle> _clipRect;
    Ref<Quad> _clipMask;  // draws the rectangle into the stencil
    Ref<MaskId> _clipId;
};

}  // namespace game::display
