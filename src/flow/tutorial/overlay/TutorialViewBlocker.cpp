/*
 * Paints the dark overlay as a small picture with soft holes, stretches it over the stage and
 * decides which touches it swallows. What is seen and what can be touched are separate: a hole's
 * box shapes the picture, and its target rectangle lets touches through. Each draw() discards the
 * previous picture and targets, so holes don't add up between calls.
 */
#include "flow/tutorial/overlay/TutorialViewBlocker.h"

#include <algorithm>
#include <cmath>

#include "display/textures/ConcreteTexture.h"
#include "shell/Repository.h"

namespace game::flow {

namespace {

constexpr float TEXEL = 3;  // units; the picture is small, and scaling it up smooths the edges further
constexpr float SOFT_EDGE = 8;
constexpr float DARKNESS = 0.6F * 255;

/// The distance from the hole's outline, negative inside.
float distanceFrom(const OverlayHole& hole, Point point) {
    const float halfWidth = hole.box.width / 2;
    const float halfHeight = hole.box.height / 2;
    const float x = std::abs(point.x - hole.box.x - halfWidth);
    const float y = std::abs(point.y - hole.box.y - halfHeight);
    const float smaller = std::min(halfWidth, halfHeight);
    if (!hole.cornerRadius) {
        // Exact for a circle and only an estimate for other ellipses. With a radius of 30, a point
        // 45 from the middle gives (1.5 - 1) * 30 = 15.
        return (std::sqrt(x * x / (halfWidth * halfWidth) + y * y / (halfHeight * halfHeight)) - 1) * smaller;
    }
    // A larger radius is cut to half the shorter side, which rounds that side off completely.
    const float radius = std::min(*hole.cornerRadius, smaller);
    const float beyondX = x - (halfWidth - radius);
    const float beyondY = y - (halfHeight - radius);
    // Only in a corner does the distance run diagonally. In a box of 100 by 60 with radius 10, the
    // point 43, 24 from the middle is 3 and 4 beyond, which gives 5 - 10 = -5.
    return (beyondX > 0 && beyondY > 0 ? std::sqrt(beyondX * beyondX + beyondY * beyondY)
                                       : std::max(beyondX, beyondY)) -
           radius;
}

/// Black pixels, whose alpha is the overlay's darkness.
std::vector<std::byte> shadeOf(const std::vector<OverlayHole>& holes, int columns, int rows) {
    std::vector<std::byte> pixels(4 * static_cast<size_t>(columns * rows));
    for (size_t alpha = 3; alpha < pixels.size(); alpha += 4) {
        pixels[alpha] = static_cast<std::byte>(DARKNESS);
    }
    const auto texel = [](float units, int count) {
        // Clamped to the picture, so a hole that reaches off the stage can't index outside the
        // pixels.
        return units > 0 ? static_cast<int>(std::min(units / TEXEL, static_cast<float>(count))) : 0;
    };
    for (const OverlayHole& hole : holes) {
        // An empty box would make the ellipse divide by zero.
        if (hole.box.isEmpty()) {
            continue;
        }
        // One texel more takes in the last one that is partly covered: a right edge at 10 gives
        // the limit 4, so column 3, from 9 to 12, is included.
        const int right = texel(hole.box.right() + TEXEL, columns);
        const int bottom = texel(hole.box.bottom() + TEXEL, rows);
        for (int row = texel(hole.box.y, rows); row < bottom; ++row) {
            for (int column = texel(hole.box.x, columns); column < right; ++column) {
                const Point middle{(static_cast<float>(column) + 0.5F) * TEXEL,
                                   (static_cast<float>(row) + 0.5F) * TEXEL};
                // The edge softens inwards: full darkness at the outline, none from 8 units
                // inside. At 4 units inside, the shade is 0.5 and the alpha 76.
                const float shade = std::clamp(1 + distanceFrom(hole, middle) / SOFT_EDGE, 0.0F, 1.0F);
                std::byte& alpha = pixels[4 * static_cast<size_t>(column + row * columns) + 3];
                // The minimum keeps a hole clear where the soft edge of another overlaps it.
                alpha = std::min(alpha, static_cast<std::byte>(shade * DARKNESS));
            }
        }
    }
    return pixels;
}

}  // namespace

void TutorialViewBlocker::dispose() {
    reset();
    Sprite::dispose();
}

void TutorialViewBlocker::draw(const std::vector<OverlayHole>& holes) {
    reset();
    const shell::Repository& repository = *shell::Repository::getInstance();
    // The extra texel covers the remainder of the division: 1000 units need 334 texels, not 333.
    const int columns = repository.stageWidth() / static_cast<int>(TEXEL) + 1;
    const int rows = repository.stageHeight() / static_cast<int>(TEXEL) + 1;
    _shade = make<display::Image>(
        display::SceneryTexture::fromBitmapDataBytes(shadeOf(holes, columns, rows), columns, rows));
    _shade->setScale(TEXEL);
    addChild(_shade);
    for (const OverlayHole& hole : holes) {
        // A hole without a target is visible but lets no touch through.
        if (!hole.target.isEmpty()) {
            _targeted.push_back(hole.target);
        }
    }
}

void TutorialViewBlocker::reset() {
    _targeted.clear();
    if (const Ref<display::Image> shade = std::exchange(_shade, nullptr)) {
        // draw() makes a texture for each picture, so it is freed along with it.
        shade->texture()->dispose();
        shade->removeFromParent(true);
    }
}

display::DisplayObject* TutorialViewBlocker::hitTest(Point localPoint, bool /*forTouch*/) {
    // Touches go by the target rectangles, not by the shape of the holes. Everywhere else the
    // drawn overlay takes the touch, without a check of its bounds.
    const bool passes =
        std::ranges::any_of(_targeted, [&](const Rectangle& target) { return target.contains(localPoint); });
    return isDrawn() && !passes ? this : nullptr;
}

}  // namespace game::flow
