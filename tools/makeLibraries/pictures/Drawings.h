#pragma once

#include <list>
#include <map>
#include <set>
#include <string>

#include "tools/makeLibraries/pictures/Drawing.h"

namespace game::tools {

/// All SVG files in and below a folder. An element is found by its id, whichever file it is in.
class Drawings {
public:
    explicit Drawings(const std::filesystem::path& folder);

    bool has(const std::string& id) const;
    Point placeOf(const std::string& id) const { return find(id).placeOf(id); }

    /// Renders these elements on all cores. Throws std::runtime_error for an id that no file or several files have,
    /// and for an element of which nothing is visible.
    void render(const std::set<std::string>& ids);
    /// An element that render() was given.
    const Cutout& get(const std::string& id) const { return _cutouts.at(id); }

private:
    const Drawing& find(const std::string& id) const;

    std::list<Drawing> _drawings;
    std::map<std::string, Cutout> _cutouts;
};

}  // namespace game::tools
