#include "tools/makeLibraries/motion/contactSheet.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "tools/makeLibraries/pictures/Surface.h"

namespace game::tools {

namespace {

constexpr int SIZE = 192;
constexpr int COLUMNS = 8;
constexpr int ROWS_AT_MOST = 3;

struct Placed {
    cairo_matrix_t matrix;
    Pose pose;
};

/// As the game's bones do it: each turns and scales along with the one it is on.
Placed place(const Armature& armature, const Animation& animation, const Part& part, double frame) {
    const Track* track = animation.find(part.name);
    Pose pose = track ? track->at(frame) : Pose();
    pose.isShown &= track || !part.isExtra;
    double x = part.foot.x + pose.move.x;
    double y = part.foot.y + pose.move.y;
    if (const Part* parent = armature.find(part.parent)) {
        const Placed under = place(armature, animation, *parent, frame);
        x -= parent->foot.x;
        y -= parent->foot.y;
        cairo_matrix_transform_point(&under.matrix, &x, &y);
        pose.turn += under.pose.turn;
        pose.scaleX *= under.pose.scaleX;
        pose.scaleY *= under.pose.scaleY;
    }
    const double angle = pose.turn * std::numbers::pi / 180;
    return {{std::cos(angle) * pose.scaleX, std::sin(angle) * pose.scaleX, -std::sin(angle) * pose.scaleY,
             std::cos(angle) * pose.scaleY, x, y},
            pose};
}

void drawPart(cairo_t* context, const Placed& placed, const Part& part, const Cutout& picture) {
    // Cairo draws nothing more once it was given a scale of 0.
    if (!placed.pose.isShown || placed.pose.scaleX == 0 || placed.pose.scaleY == 0) {
        return;
    }
    cairo_save(context);
    cairo_transform(context, &placed.matrix);
    cairo_set_operator(context, part.blendMode == "add" ? CAIRO_OPERATOR_ADD : CAIRO_OPERATOR_OVER);
    cairo_set_source_surface(context, Surface(picture.bitmap).get(), picture.corner.x - part.foot.x,
                             picture.corner.y - part.foot.y);
    cairo_paint_with_alpha(context, placed.pose.alpha);
    cairo_restore(context);
}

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
        for (const Part& part : armature.parts) {
            const double frame = count > 1 ? double(animation.frames) * i / (count - (animation.isLoop ? 0 : 1)) : 0;
            drawPart(sheet.context(), place(armature, animation, part, frame), part, drawings.get(part.picture));
        }
        cairo_restore(sheet.context());
    }
    return sheet.toBitmap();
}

}  // namespace game::tools
