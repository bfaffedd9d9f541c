#pragma once

#include "display/drawing/QuadBatch.h"
#include "display/tree/BaseLayer.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class FieldTable;
}

namespace game::board_view {

class BackgroundLayer;

/// Covers all around the active area with the background: stones that fall in, and the rest of a large board, are cut
/// off at its edge.
class ClipMaskLayer : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    ClipMaskLayer() : BaseLayer("layer_field_clip") {}

    /// Call after the background was moved.
    void updateTexture(const BackgroundLayer& backLayer);
    /// The uncovered rectangle, relative to the background's top left corner.
    const Rectangle& fieldClipRect() const { return _clipRect; }

private:
    void initialize();

    match3::FieldTable* _fieldTable = nullptr;
    const Ref<display::QuadBatch> _batch = make<display::QuadBatch>();
    Rectangle _clipRect;
};

}  // namespace game::board_view
