/*
 * Paints one moment of an animation with cairo. For each part, in the armature's order, a matrix
 * is worked out by climbing through its parents, and the part's picture is then painted with it,
 * so later parts cover earlier ones. Nothing is cached: children work out their parent's placement
 * anew.
 */
#include "tools/makeLibraries/motion/drawFrame.h"

#include <cmath>
#include <numbers>

#include "tools/makeLibraries/pictures/Surface.h"

namespace game::tools {

namespace {

struct Placed {
    cairo_matrix_t matrix;
    Pose pose;
};

/// Places a part as the game's bones do: each turns and scales along with its parent.
Placed place(const Armature& armature, const Animation& animation, const Part& part, double frame) {
    const Track* track = animation.find(part.name);
    Pose pose = track ? track->at(frame) : Pose();
    // Without a track, an extra part is hidden and any other rests in the default pose.
    pose.isShown &= track || !part.isExtra;
    double x = part.foot.x + pose.move.x;
    double y = part.foot.y + pose.move.y;
    if (const Part* parent = armature.find(part.parent)) {
        const Placed under = place(armature, animation, *parent, frame);
        x -= parent->foot.x;
        y -= parent->foot.y;
        // With the parent's foot at (10, 0) and a parent turned by 90 degrees, a child's foot at
        // (10, -20) becomes (0, -20) and lands on (30, 0).
        cairo_matrix_transform_point(&under.matrix, &x, &y);
        // Turn and scale are handed down, but visibility and alpha aren't: a hidden parent can
        // carry a visible child.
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
    // Brings the pivot to the origin, which the matrix has put on the part's moved foot.
    cairo_translate(context, picture.corner.x - part.pivot().x, picture.corner.y - part.pivot().y);
    cairo_scale(context, 1 / picture.bitmap.density, 1 / picture.bitmap.density);
    cairo_set_source_surface(context, Surface(picture.bitmap).get(), 0, 0);
    cairo_paint_with_alpha(context, placed.pose.alpha);
    cairo_restore(context);
}

}  // namespace

void drawFrame(cairo_t* context, const Armature& armature, const Animation& animation, double frame,
               const Drawings& drawings) {
    for (const Part& part : armature.parts) {
        drawPart(context, place(armature, animation, part, frame), part, drawings.get(part.picture));
    }
}

}  // namespace game::tools
