/*
 * Makes square icons from the first frames of animations. The list of stills is read and checked
 * against the motions first, then the pictures of the armatures it names are rendered, and at last
 * every still is drawn. Each subject goes onto a large canvas of its own, is measured there, and
 * is then scaled into its square of the icon. Subjects point into the Motion, which has to stay in
 * place until the drawing is done.
 */
#include "tools/makeLibraries/motion/renderStills.h"

#include <fmt/format.h>

#include <algorithm>
#include <sstream>
#include <stdexcept>

#include "platform/geom/Rectangle.h"
#include "tools/makeLibraries/files.h"
#include "tools/makeLibraries/motion/drawFrame.h"
#include "tools/makeLibraries/pictures/Surface.h"

namespace game::tools {

namespace {

/// An animation is drawn on a canvas that is so many times as wide as the picture, before it is cropped.
constexpr int CANVAS_IN_PICTURES = 6;

struct Subject {
    const Armature* armature;
    const Animation* animation;
};

struct Still {
    std::string name;
    std::vector<Subject> subjects;
};

Subject findSubject(const Motion& motion, const std::string& animationName, const fs::path& file) {
    for (const Armature& armature : motion.armatures) {
        const auto found = std::ranges::find_if(armature.animations, [&](const Animation& animation) {
            // "idle" finds the first armature with such an animation, and "bee.idle" the one of
            // the bee.
            return animationName == animation.name || animationName == armature.name + "." + animation.name;
        });
        if (found != armature.animations.end()) {
            return {&armature, &*found};
        }
    }
    throw std::runtime_error(fmt::format("{}: there is no animation {}", file.string(), animationName));
}

std::vector<Still> readStills(const fs::path& file, const Motion& motion) {
    std::vector<Still> stills;
    std::istringstream text{std::string(asText(readFile(file)))};
    for (std::string line; std::getline(text, line);) {
        // Cuts off a comment. Without "//", find gives npos and the whole line stays. A line with
        // nothing left is skipped below.
        std::istringstream words(line.substr(0, line.find("//")));
        Still still;
        if (!(words >> still.name)) {
            continue;
        }
        for (std::string animation; words >> animation;) {
            still.subjects.push_back(findSubject(motion, animation, file));
        }
        if (still.subjects.empty() || still.subjects.size() > 2) {
            throw std::runtime_error(fmt::format("{}: {} needs one or two animations", file.string(), still.name));
        }
        stills.push_back(std::move(still));
    }
    return stills;
}

/// Faint glows and shadows don't count.
Rectangle solidBounds(const Bitmap& bitmap) {
    constexpr int FAINT = 40;
    // The bounds start inside out, so a bitmap without a solid pixel ends with a width of 0 or
    // less, which drawSubject checks for.
    int left = bitmap.width;
    int top = bitmap.height;
    int right = 0;
    int bottom = 0;
    for (int y = 0; y < bitmap.height; ++y) {
        for (int x = 0; x < bitmap.width; ++x) {
            if (bitmap.at(x, y).alpha > FAINT) {
                left = std::min(left, x);
                top = std::min(top, y);
                // Right and bottom lie just past the pixel: a single one at x = 5 gives 5 to 6, a
                // width of 1.
                right = std::max(right, x + 1);
                bottom = std::max(bottom, y + 1);
            }
        }
    }
    return {static_cast<float>(left), static_cast<float>(top), static_cast<float>(right - left),
            static_cast<float>(bottom - top)};
}

/// Fits the subject into a square of the picture, given in shares of the picture's size.
void drawSubject(const Surface& picture, const Subject& subject, int pixels, double corner, double size,
                 const Drawings& drawings) {
    const int side = CANVAS_IN_PICTURES * pixels;
    const Surface canvas(side, side);
    // Frames are drawn around the origin, so it goes to the middle to leave room on all sides. For
    // 100 pixels, the canvas is 600 wide with its origin at 300, and what reaches further than
    // that is cut off.
    cairo_translate(canvas.context(), side / 2, side / 2);
    drawFrame(canvas.context(), *subject.armature, *subject.animation, 0, drawings);
    const Rectangle bounds = solidBounds(canvas.toBitmap());
    if (bounds.width <= 0) {
        throw std::runtime_error(fmt::format("the first frame of {} shows nothing", subject.animation->name));
    }
    // The same middle serves x and y, as the squares lie on the picture's diagonal. A corner of
    // 0.31 and a size of 0.68 give 65 of 100 pixels.
    const double middle = (corner + size / 2) * pixels;
    // The longer side decides, which keeps the proportions: bounds of 200 by 100 in a square of 96
    // pixels are scaled by 0.48.
    const double scale = size * pixels / std::max(bounds.width, bounds.height);
    cairo_t* const context = picture.context();
    cairo_save(context);
    cairo_translate(context, middle, middle);
    cairo_scale(context, scale, scale);
    // Puts the center of the solid bounds on the square's middle. The whole canvas is painted, so
    // faint glows are still there and may reach beyond the square.
    cairo_set_source_surface(context, canvas.get(), -bounds.center().x, -bounds.center().y);
    cairo_paint(context);
    cairo_restore(context);
}

Bitmap drawStill(const Still& still, int pixels, const Drawings& drawings) {
    const Surface picture(pixels, pixels);
    if (still.subjects.size() == 1) {
        drawSubject(picture, still.subjects[0], pixels, 0.02, 0.96, drawings);
    } else {
        // The squares go from 0.01 to 0.69 and from 0.31 to 0.99, so the second subject, lower and
        // to the right, covers part of the first.
        drawSubject(picture, still.subjects[0], pixels, 0.01, 0.68, drawings);
        drawSubject(picture, still.subjects[1], pixels, 0.31, 0.68, drawings);
    }
    return picture.toBitmap();
}

}  // namespace

std::map<std::string, Bitmap> renderStills(const fs::path& file, int size) {
    const fs::path folder = file.parent_path();
    Drawings drawings(folder);
    const Motion motion = Motion::readFolder(folder, drawings);
    const std::vector<Still> stills = readStills(file, motion);
    std::set<std::string> pictures;
    for (const Still& still : stills) {
        for (const Subject& subject : still.subjects) {
            pictures.merge(subject.armature->pictures());
        }
    }
    drawings.render(pictures);
    std::map<std::string, Bitmap> bitmaps;
    for (const Still& still : stills) {
        // emplace keeps an existing entry and reports it, so a name used twice is an error and
        // doesn't replace the first still.
        if (!bitmaps.emplace(still.name, drawStill(still, size, drawings)).second) {
            throw std::runtime_error(fmt::format("{}: two stills are named {}", file.string(), still.name));
        }
    }
    return bitmaps;
}

}  // namespace game::tools
