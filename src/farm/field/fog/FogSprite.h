#pragma once

#include <cstddef>
#include <vector>

#include "display/drawing/Image.h"
#include "display/tree/DisplayObjectContainer.h"

namespace game::farm {

/// A small black picture whose alpha is the fog's density. It begins as full fog, and is uploaded at most once a frame.
class FogSprite : public display::DisplayObjectContainer {
public:
    FogSprite(int width, int height);
    void dispose() override;

    /// Clears a disc, whose edge fades over `softRadius` to both sides. A negative radius clears everything.
    void reveal(Point center, float radius, float softRadius);
    /// From 0 for clear land to 255.
    int densityAt(int column, int row) const { return std::to_integer<int>(_raw[alphaIndex(column, row)]); }

    void redraw() override;

private:
    size_t alphaIndex(int column, int row) const { return 4 * static_cast<size_t>(column + row * _width) + 3; }
    void removeImage();

    int _width;
    int _height;
    std::vector<std::byte> _raw;
    Ref<display::Image> _fogImage;
    bool _fullyVisible = false;
};

}  // namespace game::farm
