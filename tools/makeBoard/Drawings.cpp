/*
 * Renders single elements of SVG drawings into cropped pictures, and encodes surfaces as PNG or
 * JPEG. Each drawing is loaded twice: by librsvg to render it, and by pugixml to read sizes and
 * translations. An element is drawn alone on a page as large as its drawing, so that its position
 * is known, and then cut to its visible pixels. The results are cached by id, and references to
 * them stay valid while the cache lives, since map entries don't move.
 */
#include "Drawings.h"

#include <fmt/format.h>
#include <turbojpeg.h>

#include <algorithm>
#include <cstdio>
#include <stdexcept>

namespace game::tools {

namespace {

/// The zero of the nearest group that has been moved to its place.
Point middleOf(pugi::xml_node element) {
    Point middle;
    for (; element; element = element.parent()) {
        Point moved;
        // Adds the element's own translation to those of all groups around it: (20 10) inside (100
        // 50) gives (120 60). Only a transform that begins in this form counts; a comma between
        // the numbers stops the reading after the first.
        if (std::sscanf(element.attribute("transform").value(), "translate(%f %f)", &moved.x, &moved.y) == 2) {
            middle = middle + moved;
        }
    }
    return middle;
}

/// The smallest rectangle that holds all that can be seen.
cairo_rectangle_int_t seenIn(cairo_surface_t* surface) {
    // Cairo may hold back drawing until a flush, so this has to come before the pixels are read.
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
            // The fourth byte is the alpha on little-endian machines. Almost clear pixels don't
            // count.
            if (row[4 * x + 3] > 2) {
                left = std::min(left, x);
                right = std::max(right, x + 1);
                top = std::min(top, y);
                bottom = y + 1;
            }
        }
    }
    // With pixels from 3 to 7, right is 8 and the width 5. Where nothing is seen, left is still
    // the page's width and right 0, so the width isn't above 0, which cut() checks for.
    return {left, top, right - left, bottom - top};
}

}  // namespace

Bytes toPng(cairo_surface_t* surface) {
    Bytes file;
    // Cairo hands over the file in pieces, so each goes to the end of what is there.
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

Bytes toPhoto(cairo_surface_t* surface) {
    constexpr int QUALITY = 88;
    const int width = cairo_image_surface_get_width(surface);
    const int height = cairo_image_surface_get_height(surface);
    // The most that a file of this size and subsampling can need. TJFLAG_NOREALLOC keeps the
    // library from replacing the buffer, which belongs to the vector; afterwards size holds the
    // real length.
    Bytes file(tjBufSize(width, height, TJSAMP_420));
    auto* bytes = reinterpret_cast<uint8_t*>(file.data());
    unsigned long size = file.size();
    const tjhandle library = tjInitCompress();
    const int failed =
        tjCompress2(library, cairo_image_surface_get_data(surface), width, cairo_image_surface_get_stride(surface),
                    height, TJPF_BGRX, &bytes, &size, TJSAMP_420, QUALITY, TJFLAG_NOREALLOC);
    // Stands before the throw, so that a failure frees the handle too.
    tjDestroy(library);
    if (failed != 0) {
        throw std::runtime_error("A photo can't be written");
    }
    file.resize(size);
    return file;
}

Drawings::Drawings(const std::filesystem::path& folder) {
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() != ".svg") {
            continue;
        }
        Drawing& drawing = _drawings.emplace_back();
        drawing.handle.reset(rsvg_handle_new_from_file(entry.path().c_str(), nullptr));
        if (!drawing.handle || !drawing.text.load_file(entry.path().c_str())) {
            throw std::runtime_error(fmt::format("{} can't be read as a drawing", entry.path().string()));
        }
    }
}

const Drawings::Drawing* Drawings::find(const std::string& id) const {
    // The first match wins, and a folder is listed in no fixed order, so an id should be in one
    // drawing only.
    const auto found = std::ranges::find_if(_drawings, [sub = "#" + id](const Drawing& drawing) {
        return rsvg_handle_has_sub(drawing.handle.get(), sub.c_str()) != 0;
    });
    return found != _drawings.end() ? &*found : nullptr;
}

const Cutout& Drawings::get(const std::string& id) {
    const auto known = _cutouts.find(id);
    if (known != _cutouts.end()) {
        return known->second;
    }
    const Drawing* drawing = find(id);
    if (!drawing) {
        throw std::runtime_error(fmt::format("No drawing has an element \"{}\"", id));
    }
    return _cutouts.emplace(id, cut(*drawing, id)).first->second;
}

Cutout Drawings::cut(const Drawing& drawing, const std::string& id) {
    const pugi::xml_node root = drawing.text.document_element();
    const RsvgRectangle whole{0, 0, root.attribute("width").as_double(), root.attribute("height").as_double()};
    const Surface page(
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, static_cast<int>(whole.width), static_cast<int>(whole.height)));
    const std::unique_ptr<cairo_t, Release> context(cairo_create(page.get()));
    rsvg_handle_render_layer(drawing.handle.get(), context.get(), ("#" + id).c_str(), &whole, nullptr);

    const pugi::xml_node element =
        drawing.text.find_node([&](pugi::xml_node node) { return id == node.attribute("id").value(); });
    const cairo_rectangle_int_t seen = seenIn(page.get());
    if (seen.width <= 0) {
        throw std::runtime_error(fmt::format("Nothing can be seen of \"{}\"", id));
    }
    // An element seen at (120, 80) in a group moved by (150 100) gets the corner (-30, -20).
    Cutout cutout{Surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, seen.width, seen.height)), seen.width,
                  seen.height, Point(static_cast<float>(seen.x), static_cast<float>(seen.y)) - middleOf(element)};
    const std::unique_ptr<cairo_t, Release> copy(cairo_create(cutout.surface.get()));
    // Shifts the page so that the visible part begins at zero; the smaller surface clips the rest.
    cairo_set_source_surface(copy.get(), page.get(), -seen.x, -seen.y);
    cairo_paint(copy.get());
    return cutout;
}

}  // namespace game::tools
