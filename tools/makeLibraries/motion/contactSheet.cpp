/*
 * Draws frames of an animation as tiles on one sheet, 8 in a row and 24 at most. viewOf() first
 * finds one square that serves all tiles, so that the parts keep their scale and place from frame
 * to frame. Each tile then maps this square onto its own and leaves the drawing to drawFrame().
 */
#include "tools/makeLibraries/motion/contactSheet.h"

#include <algorithm>
#include <cmath>

#include "platform/geom/Rectangle.h"
#include "tools/makeLibraries/motion/drawFrame.h"
#include "tools/makeLibraries/pictures/Surface.h"

namespace game::tools {

namespace {

constexpr int SIZE = 192;
constexpr int COLUMNS = 8;
constexpr int ROWS_AT_MOST = 3;

/// The square that a frame shows: the parts as they are drawn, and up to a point all that flies about.
Rectangle viewOf(const Armature& armature, const Animation& animation, const Drawings& drawings) {
    // A key that moves a part by 1000 counts as 384, so that one far flight doesn't shrink
    // everything else.
    constexpr float FARTHEST_FLIGHT = 2 * SIZE;
    Point least{-SIZE / 2.F, -SIZE / 2.F};
    Point most{SIZE / 2.F, SIZE / 2.F};
    const auto include = [&](Point point) {
        least = {std::min(least.x, point.x), std::min(least.y, point.y)};
        most = {std::max(most.x, point.x), std::max(most.y, point.y)};
    };
    for (const Part& part : armature.parts) {
        const Track* const track = animation.find(part.name);
        if (part.isExtra && !track) {
            continue;
        }
        const auto& [bitmap, corner] = drawings.get(part.picture);
        for (const Key& key : track ? track->keys : std::vector<Key>(1)) {
            const Point move{std::clamp(key.pose.move.x, -FARTHEST_FLIGHT, FARTHEST_FLIGHT),
                             std::clamp(key.pose.move.y, -FARTHEST_FLIGHT, FARTHEST_FLIGHT)};
            // Without a mark the pivot is the foot and both cancel out; with one the pivot is zero
            // and the foot shifts the picture.
            const Point from = corner + part.foot - part.pivot() + move;
            include(from);
            include(from + Point{bitmap.width / bitmap.density, bitmap.height / bitmap.density});
        }
    }
    const float side = std::max(most.x - least.x, most.y - least.y);
    // Widens the shorter side evenly: from -100 to 300 across and -96 to 96 down, the square
    // begins at -100 and -200.
    return {(least.x + most.x - side) / 2, (least.y + most.y - side) / 2, side, side};
}

}  // namespace

Bitmap drawContactSheet(const Armature& armature, const Animation& animation, const Drawings& drawings) {
    const int count = std::min(animation.frames, COLUMNS * ROWS_AT_MOST);
    const int rows = (count + COLUMNS - 1) / COLUMNS;
    const Surface sheet(COLUMNS * SIZE, rows * SIZE);
    const Rectangle view = viewOf(armature, animation, drawings);
    for (int i = 0; i < count; ++i) {
        // Saved and restored for each tile, or the clips and shifts would add up.
        cairo_save(sheet.context());
        cairo_translate(sheet.context(), i % COLUMNS * SIZE, i / COLUMNS * SIZE);
        cairo_rectangle(sheet.context(), 1, 1, SIZE - 2, SIZE - 2);
        cairo_set_source_rgb(sheet.context(), 0.78, 0.62, 0.42);
        // Keeps the path, which the clip then uses to hold flying parts inside the tile.
        cairo_fill_preserve(sheet.context());
        cairo_clip(sheet.context());
        cairo_scale(sheet.context(), SIZE / view.width, SIZE / view.height);
        cairo_translate(sheet.context(), -view.x, -view.y);
        // Spreads the tiles over the whole animation. With 48 frames the last of 24 shows frame
        // 48, but 46 in a loop, which starts over at 48. A single tile shows frame 0 and avoids a
        // division by zero.
        const double frame = count > 1 ? double(animation.frames) * i / (count - (animation.isLoop ? 0 : 1)) : 0;
        drawFrame(sheet.context(), armature, animation, frame, drawings);
        cairo_restore(sheet.context());
    }
    return sheet.toBitmap();
}

}  // namespace game::tools
