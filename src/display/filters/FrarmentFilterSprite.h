#pragma once

#include "platform/engine/MeshRenderer.h"
#include "platform/geom/Rectangle.h"

namespace game::display {

/// Shows a filter's picture on the stage. It is no part of the tree, so that even the stage can have a filter.
class FrarmentFilterSprite {
public:
    FrarmentFilterSprite();

    /// A null texture shows nothing.
    void setTexture(const Ref<engine::Texture>& texture);
    /// In pixels of the stage.
    void setPlace(const Rectangle& place);
    /// Shows it only where the stencil has this number; 0 shows it whole.
    void setMask(int maskId);

    engine::MeshRenderer& renderer() { return _renderer; }

private:
    engine::Node _node{"FramgentRenderer"};
    engine::MeshRenderer _renderer{_node, engine::MeshRenderer::Tie::First};
    Ref<engine::Material> _material;
};

}  // namespace game::display
