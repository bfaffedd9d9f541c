#pragma once

#include "display/drawing/QuadBatch.h"
#include "display/tree/BaseLayer.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class FieldTable;
}

namespace game::board_view {

class BackgroundLayer;

/// Covers the holes of the active area with the background, so that stones pass under them. It stays where it is, and
/// must be hidden while the holes move.
class MaskLayer : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    MaskLayer() : BaseLayer("layer_field_mask_front") {}

    /// Call after the background, the camera or cells were moved.
    void updateTexture(const BackgroundLayer& backLayer);

    void changeVisible(bool value) { _batch->setVisible(value); }
    bool getMaskVisible() const { return _batch->visible(); }

private:
    void initialize();
    Rectangle pieceOver(int posX, int posY) const;

    match3::FieldTable* _fieldTable = nullptr;
    const Ref<display::QuadBatch> _batch = make<display::QuadBatch>();
};

}  // namespace game::board_view
