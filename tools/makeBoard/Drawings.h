// The drawings of content/art/board, cut into the pictures that the game shows.
#pragma once

#include <librsvg/rsvg.h>

#include <filesystem>
#include <map>
#include <memory>
#include <pugixml.hpp>
#include <string>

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
    /// Where its upper left corner lies, seen from the zero of the outermost group that holds the element.
    Point corner;
};

/// As a file.
Bytes toPng(cairo_surface_t* surface);

class Drawings {
public:
    explicit Drawings(std::filesystem::path folder) : _folder(std::move(folder)) {}

    /// Throws std::runtime_error when the file or the element is missing, or nothing of it can be seen.
    const Cutout& get(const std::string& file, const std::string& id);
    bool has(const std::string& file, const std::string& id);

private:
    struct Drawing {
        std::unique_ptr<RsvgHandle, Release> handle;
        pugi::xml_document text;
        double width = 0;
        double height = 0;
    };

    const Drawing& open(const std::string& file);
    static Cutout cut(const Drawing& drawing, const std::string& id);

    std::filesystem::path _folder;
    std::map<std::string, Drawing> _drawings;
    std::map<std::pair<std::string, std::string>, Cutout> _cutouts;
};

}  // namespace game::tools
