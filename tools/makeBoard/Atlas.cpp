/*
 * Packs pictures into rows on a page of fixed width, and gives out the page and the list of
 * places. Pictures are collected first; then arrange() sets their positions and the page's height,
 * which both results rely on, so a picture added later needs another arrange(). The pictures are
 * only pointed to and have to live until the page is drawn.
 */
#include "Atlas.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace game::tools {

namespace {

constexpr int WIDTH = 2048;
constexpr int GAP = 2;  // so that none is seen at another's edge

}  // namespace

void Atlas::add(const std::string& name, const Cutout& picture, bool isCentred) {
    Place& place = _places[name];
    place = {&picture, picture.width, picture.height};
    if (isCentred) {
        const auto [x, y] = picture.corner;
        // The side that reaches farther counts twice: with x = -10 and a width of 30 it is 10 to
        // the left and 20 to the right, so the place gets 40. Rounding before doubling keeps the
        // half a whole number.
        place.width = 2 * static_cast<int>(std::ceil(std::max(-x, x + picture.width)));
        place.height = 2 * static_cast<int>(std::ceil(std::max(-y, y + picture.height)));
    }
}

void Atlas::arrange() {
    std::vector<Place*> byHeight;
    for (auto& [name, place] : _places) {
        byHeight.push_back(&place);
    }
    // Similar heights share a row, which wastes less room. Equal ones stay in the order of their
    // names.
    std::ranges::stable_sort(byHeight, std::greater(), [](const Place* place) { return place->height; });

    int x = GAP;
    int y = GAP;
    int rowHeight = 0;
    for (Place* place : byHeight) {
        // Two places of 1021 just fit: the second starts at 1025, and 1025 + 1021 + 2 = 2048.
        if (x + place->width + GAP > WIDTH) {
            x = GAP;
            y += rowHeight + GAP;
            rowHeight = 0;
        }
        place->x = x;
        place->y = y;
        x += place->width + GAP;
        rowHeight = std::max(rowHeight, place->height);
    }
    _height = y + rowHeight + GAP;
}

Bytes Atlas::page() const {
    const Surface page(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, WIDTH, _height));
    const std::unique_ptr<cairo_t, Release> context(cairo_create(page.get()));
    for (const auto& [name, place] : _places) {
        const bool isCentred = place.width != place.picture->width || place.height != place.picture->height;
        // In the example of add(), -10 + 40 / 2 leaves 10 pixels free at the left. Where the sizes
        // are equal, the shift would be 0 anyway.
        const Point inside =
            isCentred ? place.picture->corner + Point(place.width / 2.0F, place.height / 2.0F) : Point();
        cairo_set_source_surface(context.get(), place.picture->surface.get(), place.x + inside.x, place.y + inside.y);
        cairo_paint(context.get());
    }
    return toPng(page.get());
}

Value Atlas::describe(std::string_view name) const {
    Value pictures = Value::list();
    for (const auto& [pictureName, place] : _places) {
        pictures.append(Value::map({{"name", pictureName},
                                    {"x", place.x},
                                    {"y", place.y},
                                    {"width", place.width},
                                    {"height", place.height},
                                    {"frameX", 0},
                                    {"frameY", 0},
                                    {"frameWidth", 0},
                                    {"frameHeight", 0},
                                    {"rotated", "false"}}));
    }
    return Value::map({{"name", name}, {"SubTexture", pictures}});
}

}  // namespace game::tools
