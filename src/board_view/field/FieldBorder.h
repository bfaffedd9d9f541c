#pragma once

#include <vector>

#include "display/drawing/QuadBatch.h"
#include "display/tree/BaseLayer.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class FieldTable;
}

namespace game::board_view {

/// The board is seen a little from the front: under each cell that has none below it hangs a line, and another one runs
/// along the lower edge of the window, also where a large board goes on there.
class FieldBorder : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// The first layer lies under the cells and the clip mask, the second over both masks. Both must follow the camera.
    const Ref<display::BaseLayer> layerBack = make<display::BaseLayer>("layer_field_border_back");
    const Ref<display::BaseLayer> layerFront = make<display::BaseLayer>("layer_field_border_front");

    /// How far the lines extend below the cells.
    float thickness() const;

    /// Recomputes the lines; call after the board's shape changed.
    void populate();
    /// Draws the lines that are in the window; call after the layers were moved.
    void render();
    /// Set while the board or parts of it move; takes effect with the next render().
    void drawAllInnerAtBack(bool drawAtBack) { _drawAllInnerAtBack = drawAtBack; }

private:
    /// The line under a cell.
    struct DrawBorderElementData {
        Point topLeft;
        bool drawAtBack;
    };

    void init();
    bool isPresent(int posX, int posY) const;
    void drawInnerBorder(const Rectangle& window);
    void drawOutlineBorder(const Rectangle& window);
    void drawLine(display::QuadBatch& batch, Point topLeft, const Rectangle& window);

    match3::FieldTable* _table = nullptr;
    Ref<display::Image> _line;
    const Ref<display::QuadBatch> _borderBatch = make<display::QuadBatch>();
    const Ref<display::QuadBatch> _borderBatchBack = make<display::QuadBatch>();
    std::vector<DrawBorderElementData> _drawConfig;
    bool _drawAllInnerAtBack = false;
};

}  // namespace game::board_view
