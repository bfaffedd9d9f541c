#include "Drawings.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <stdexcept>

namespace game::tools {

namespace {

/// The zero of the outermost group that holds the element.
Point middleOf(pugi::xml_node element) {
    while (element.parent().parent().parent()) {
        element = element.parent();
    }
    Point middle;
    std::sscanf(element.attribute("transform").value(), "translate(%f %f)", &middle.x, &middle.y);
    return middle;
}

/// The smallest rectangle that holds all that can be seen.
cairo_rectangle_int_t seenIn(cairo_surface_t* surface) {
    cairo_surface_flush(surface);
    const int width = cairo_image_surface_get_width(surface);
    const int height = cairo_image_surface_get_height(surface);
    int left = width;
    int top = height;
    int right = 0;
    int bottom = 0;
    for (int y = 0; y < height; ++y) {
        const uint8_t* row =
            cairo_image_surface_get_data(surface) + ptrdiff_t{y} * cairo_image_surface_get_stride(surface);
        for (int x = 0; x < width; ++x) {
            if (row[4 * x + 3] > 2) {
                left = std::min(left, x);
                right = std::max(right, x + 1);
                top = std::min(top, y);
                bottom = y + 1;
            }
        }
    }
    return {left, top, right - left, bottom - top};
}

}  // namespace

Bytes toPng(cairo_surface_t* surface) {
    Bytes file;
    const auto append = [](void* to, const uint8_t* bytes, unsigned length) {
        const auto* first = reinterpret_cast<const std::byte*>(bytes);
        static_cast<Bytes*>(to)->insert(static_cast<Bytes*>(to)->end(), first, first + length);
        return CAIRO_STATUS_SUCCESS;
    };
    if (cairo_surface_write_to_png_stream(surface, append, &file) != CAIRO_STATUS_SUCCESS) {
        throw std::runtime_error("A picture can't be written");
    }
    return file;
}

const Cutout& Drawings::get(const std::string& file, const std::string& id) {
    const auto key = std::pair(file, id);
    const auto known = _cutouts.find(key);
    if (known != _cutouts.end()) {
        return known->second;
    }
    return _cutouts.emplace(key, cut(open(file), id)).first->second;
}

bool Drawings::has(const std::string& file, const std::string& id) {
    return rsvg_handle_has_sub(open(file).handle.get(), ("#" + id).c_str()) != 0;
}

const Drawings::Drawing& Drawings::open(const std::string& file) {
    const auto [place, isNew] = _drawings.try_emplace(file);
    Drawing& drawing = place->second;
    if (isNew) {
        const std::string path = (_folder / file).string();
        drawing.handle.reset(rsvg_handle_new_from_file(path.c_str(), nullptr));
        if (!drawing.handle || !drawing.text.load_file(path.c_str())) {
            throw std::runtime_error(fmt::format("{} can't be read as a drawing", path));
        }
        drawing.width = drawing.text.document_element().attribute("width").as_double();
        drawing.height = drawing.text.document_element().attribute("height").as_double();
    }
    return drawing;
}

Cutout Drawings::cut(const Drawing& drawing, const std::string& id) {
    const Surface page(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, static_cast<int>(drawing.width),
                                                  static_cast<int>(drawing.height)));
    const std::unique_ptr<cairo_t, Release> context(cairo_create(page.get()));
    const RsvgRectangle whole{0, 0, drawing.width, drawing.height};
    if (!rsvg_handle_render_layer(drawing.handle.get(), context.get(), ("#" + id).c_str(), &whole, nullptr)) {
        throw std::runtime_error(fmt::format("No drawing has an element \"{}\"", id));
    }

    const pugi::xml_node element =
        drawing.text.find_node([&](pugi::xml_node node) { return id == node.attribute("id").value(); });
    const cairo_rectangle_int_t seen = seenIn(page.get());
    if (seen.width <= 0) {
        throw std::runtime_error(fmt::format("Nothing can be seen of \"{}\"", id));
    }
    Cutout cutout{Surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, seen.width, seen.height)), seen.width,
                  seen.height, Point(static_cast<float>(seen.x), static_cast<float>(seen.y)) - middleOf(element)};
    const std::unique_ptr<cairo_t, Release> copy(cairo_create(cutout.surface.get()));
    cairo_set_source_surface(copy.get(), page.get(), -seen.x, -seen.y);
    cairo_paint(copy.get());
    return cutout;
}

}  // namespace game::tools
