// The drawings of content/art/board, cut into the pictures that the game shows.
#pragma once

#include <librsvg/rsvg.h>

#include <filesystem>
#include <map>
#include <memory>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "platform/base/Bytes.h"
#include "platform/geom/Point.h"

namespace game::tools {

/// Frees what cairo, librsvg and GLib made.
struct Release {
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    void operator()(cairo_t* context) const { cairo_destroy(context); }
    void operator()(RsvgHandle* drawing) const { g_object_unref(drawing); }
};

using Surface = std::unique_ptr<cairo_surface_t, Release>;

/// One element of a drawing, cut to what can be seen of it.
struct Cutout {
    Surface surface;
    int width = 0;
    int height = 0;
    /// Where its upper left corner lies, seen from the zero of the nearest group that has a translate().
    Point corner;
};

/// As files. Photos are for pictures without holes.
Bytes toPng(cairo_surface_t* surface);
Bytes toPhoto(cairo_surface_t* surface);

/// All drawings of a folder. An element is found by its id, whichever of them it is in.
class Drawings {
public:
    explicit Drawings(const std::filesystem::path& folder);

    bool has(const std::string& id) const { return find(id) != nullptr; }
    /// Throws std::runtime_error when there is no such element, or nothing of it can be seen.
    const Cutout& get(const std::string& id);

private:
    struct Drawing {
        std::unique_ptr<RsvgHandle, Release> handle;
        pugi::xml_document text;
    };

    const Drawing* find(const std::string& id) const;
    static Cutout cut(const Drawing& drawing, const std::string& id);

    std::vector<Drawing> _drawings;
    std::map<std::string, Cutout> _cutouts;
};

}  // namespace game::tools
