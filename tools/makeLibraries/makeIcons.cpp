/*
 * Gathers the paths and widths of the icons first, renders them in parallel and only then builds
 * the map, on one thread, where a path used twice comes to light. Pictures and icons are matched
 * by index.
 */
#include "tools/makeLibraries/makeIcons.h"

#include <fmt/format.h>

#include <stdexcept>

#include "tools/Lines.h"
#include "tools/makeLibraries/parallelFor.h"
#include "tools/makeLibraries/pictures/Drawing.h"

namespace game::tools {

namespace {

struct IconFile {
    std::string id;
    std::string path;
    int width;
};

void listIconFiles(pugi::xml_node group, std::vector<IconFile>& files) {
    for (Words words(group.attribute("files").value()); !words.isAtEnd();) {
        const std::string pattern(words.next());
        const size_t gap = pattern.find('%');
        if (gap == std::string::npos || !words.isNumberNext()) {
            throw std::runtime_error(fmt::format("the icons' path {} needs a % and a width", pattern));
        }
        const int width = static_cast<int>(words.number());
        for (const pugi::xml_node icon : group.children("g")) {
            const std::string id = icon.attribute("id").value();
            // Without a hyphen, find gives npos, and npos + 1 wraps to 0, so the whole id is used.
            // In "good-wheat" the hyphen is at 4, so "small/%.png" becomes "small/wheat.png".
            files.push_back({id, std::string(pattern).replace(gap, 1, id.substr(id.find('-') + 1)), width});
        }
    }
}

}  // namespace

FileMap makeIcons(const std::filesystem::path& file, Output&) {
    const Drawing drawing(file);
    std::vector<IconFile> icons;
    for (const pugi::xml_node group : drawing.root().children("g")) {
        listIconFiles(group, icons);
    }
    // Has its full size before the parallel work starts, so each call writes an element of its own
    // without a lock.
    std::vector<Bytes> pictures(icons.size());
    parallelFor(icons.size(),
                [&](size_t i) { pictures[i] = drawing.renderAlone(icons[i].id, icons[i].width).toPng(); });
    FileMap files;
    for (size_t i = 0; i < icons.size(); ++i) {
        if (!files.emplace(icons[i].path, std::move(pictures[i])).second) {
            throw std::runtime_error(fmt::format("{}: two icons become {}", file.string(), icons[i].path));
        }
    }
    return files;
}

}  // namespace game::tools
