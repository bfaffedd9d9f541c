#include "tools/makeLibraries/motion/contactSheet.h"

#include <algorithm>
#include <cmath>

#include "tools/makeLibraries/motion/drawFrame.h"
#include "tools/makeLibraries/pictures/Surface.h"

namespace game::tools {

namespace {

constexpr int SIZE = 192;
constexpr int COLUMNS = 8;
constexpr int ROWS_AT_MOST = 3;

/// So that all that flies about stays in the picture, up to a point.
double zoomFor(const Animation& animation) {
    float farthest = SIZE / 2;
    for (const Track& track : animation.tracks) {
        for (const Key& key : track.keys) {
            farthest = std::max({farthest, std::abs(key.pose.move.x), std::abs(key.pose.move.y)});
        }
    }
    return std::max(0.25, SIZE / 2 / double{farthest});
}

}  // namespace

Bitmap drawContactSheet(const Armature& armature, const Animation& animation, const Drawings& drawings) {
    const int count = std::min(animation.frames, COLUMNS * ROWS_AT_MOST);
    const int rows = (count + COLUMNS - 1) / COLUMNS;
    const Surface sheet(COLUMNS * SIZE, rows * SIZE);
    const double zoom = zoomFor(animation);
    for (int i = 0; i < count; ++i) {
        cairo_save(sheet.context());
        cairo_translate(sheet.context(), i % COLUMNS * SIZE, i / COLUMNS * SIZE);
        cairo_rectangle(sheet.context(), 1, 1, SIZE - 2, SIZE - 2);
        cairo_set_source_rgb(sheet.context(), 0.78, 0.62, 0.42);
        cairo_fill_preserve(sheet.context());
        cairo_clip(sheet.context());
        cairo_translate(sheet.context(), SIZE / 2, SIZE / 2);
        cairo_scale(sheet.context(), zoom, zoom);
        const double frame = count > 1 ? double(animation.frames) * i / (count - (animation.isLoop ? 0 : 1)) : 0;
        drawFrame(sheet.context(), armature, animation, frame, drawings);
        cairo_restore(sheet.context());
    }
    return sheet.toBitmap();
}

}  // namespace game::tools
