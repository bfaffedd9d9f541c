#pragma once

#include "display/tree/DisplayObject.h"
#include "platform/engine/MeshRenderer.h"

namespace game::display {

/// The base of display objects that draw one mesh.
class DrawnObject : public DisplayObject {
public:
    explicit DrawnObject(engine::MeshRenderer::Tie tie = engine::MeshRenderer::Tie::Normal);

    engine::MeshRenderer& renderer() { return _renderer; }
    const engine::MeshRenderer& renderer() const { return _renderer; }

    void setTarnLayer(int layer) override;
    /// The box around the mesh; in the world's coordinates without a target.
    Rectangle getBounds(const DisplayObject* targetSpace) override;

    /// The material used when the object isn't a mask; this base version has no texture.
    virtual Ref<engine::Material> getMaterial() const;
    /// The material that writes the object's shape into the stencil. Null, so that nothing is drawn, once it is no
    /// longer a mask.
    Ref<engine::Material> maskMaterial() const;

    /// The point that alignPivot()'s alignment names select in a box of this size.
    static Point alignedIn(Point size, std::string_view hAlign, std::string_view vAlign);

protected:
    void UpdateDrawIndex() override { _renderer.setSortingOrder(drawIndex()); }
    void updateDrawMode() override;

    /// Disables the renderer while the effective alpha is 0, and returns whether it did.
    bool hideWhenClear();

private:
    engine::MeshRenderer _renderer;
};

}  // namespace game::display
