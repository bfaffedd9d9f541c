#include "Atlas.h"

#include <algorithm>
#include <vector>

namespace game::tools {

namespace {

constexpr int WIDTH = 2048;
constexpr int GAP = 2;  // so that none is seen at another's edge

}  // namespace

void Atlas::arrange() {
    std::vector<Place*> byHeight;
    for (auto& [name, place] : _places) {
        byHeight.push_back(&place);
    }
    std::ranges::stable_sort(byHeight, std::greater(), [](const Place* place) { return place->picture->height; });

    int x = GAP;
    int y = GAP;
    int rowHeight = 0;
    for (Place* place : byHeight) {
        if (x + place->picture->width + GAP > WIDTH) {
            x = GAP;
            y += rowHeight + GAP;
            rowHeight = 0;
        }
        place->x = x;
        place->y = y;
        x += place->picture->width + GAP;
        rowHeight = std::max(rowHeight, place->picture->height);
    }
    _height = y + rowHeight + GAP;
}

Bytes Atlas::page() const {
    const Surface page(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, WIDTH, _height));
    const std::unique_ptr<cairo_t, Release> context(cairo_create(page.get()));
    for (const auto& [name, place] : _places) {
        cairo_set_source_surface(context.get(), place.picture->surface.get(), place.x, place.y);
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
                                    {"width", place.picture->width},
                                    {"height", place.picture->height},
                                    {"frameX", 0},
                                    {"frameY", 0},
                                    {"frameWidth", 0},
                                    {"frameHeight", 0},
                                    {"rotated", "false"}}));
    }
    return Value::map({{"name", name}, {"SubTexture", pictures}});
}

}  // namespace game::tools
