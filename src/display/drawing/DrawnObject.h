#pragma once

#include "display/tree/DisplayObject.h"
#include "platform/engine/MeshRenderer.h"

namespace game::display {

/// A display object that draws one mesh: what such leaves have in common.
class DrawnObject : public DisplayObject {
public:
    explicit DrawnObject(engine::MeshRenderer::Tie tie = engine::MeshRenderer::Tie::Normal);

    engine::MeshRenderer& renderer() { return _renderer; }
    const engine::MeshRenderer& renderer() const { return _renderer; }

    void setTarnLayer(int layer) override;
    /// The box around the mesh; in the world's coordinates without a target.
    Rectangle getBounds(const DisplayObject* targetSpace) override;

    /// What it is drawn with when it isn't a mask; without a texture here.
    virtual Ref<engine::Material> getMaterial() const;
    /// What writes its shape as a mask. Null, so that nothing is drawn, once it is no mask any more.
    Ref<engine::Material> maskMaterial() const;

    /// The place that the words of alignPivot() name in a box of this size.
    static Point alignedIn(Point size, std::string_view hAlign, std::string_view vAlign);

protected:
    void UpdateDrawIndex() override { _renderer.setSortingOrder(drawIndex()); }
    void updateDrawMode() override;

    /// Switches the renderer off while nothing of its alpha is left, and tells whether it did.
    bool hideWhenClear();

private:
    engine::MeshRenderer _renderer;
};

}  // namespace game::display
