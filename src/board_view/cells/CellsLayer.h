#pragma once

#include <functional>
#include <string>
#include <unordered_map>

#include "board_view/cells/BaseCellLayer.h"
#include "platform/geom/Point.h"

namespace game::board_view {

/// One picture for each cell that has something of one kind on it: ice, a colour, a puddle.
class CellsLayer : public BaseCellLayer {
public:
    /// The side of a cell in pixels of the board. All layers count from the top left corner of cell (0, 0).
    static constexpr float CELL = 64;
    /// The middle of a cell, which may lie beyond the board.
    static Point getPoint(int posX, int posY) {
        return {(static_cast<float>(posX) + 0.5F) * CELL, (static_cast<float>(posY) + 0.5F) * CELL};
    }

    /// The picture for a cell as it is now; empty for none.
    using PictureOf = std::function<std::string(const match3::GameCell& cell)>;
    enum class Pictures { Still, Clips };

    CellsLayer(std::string_view name, Pictures kind, PictureOf pictureOf);

    void updateCellGraphics(const match3::GameCell& cell) override;

private:
    struct View {
        std::string picture;
        Ref<display::DisplayObject> shown;
    };
    Ref<display::DisplayObject> create(const std::string& picture) const;

    Pictures _kind;
    PictureOf _pictureOf;
    std::unordered_map<const match3::GameCell*, View> _cellViews;
};

}  // namespace game::board_view
