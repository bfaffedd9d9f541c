/*
 * Finds elements by id across a folder's SVG files and keeps their rendered cutouts. An id has to
 * go through render() before get() can return its cutout.
 */
#include "tools/makeLibraries/pictures/Drawings.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "tools/makeLibraries/files.h"
#include "tools/makeLibraries/parallelFor.h"

namespace game::tools {

Drawings::Drawings(const fs::path& folder) {
    for (const fs::path& file : listFiles(folder)) {
        if (file.extension() == ".svg") {
            _drawings.emplace_back(file);
        }
    }
}

bool Drawings::has(const std::string& id) const {
    return std::ranges::any_of(_drawings, [&](const Drawing& drawing) { return drawing.has(id); });
}

const Drawing& Drawings::find(const std::string& id) const {
    const Drawing* found = nullptr;
    for (const Drawing& drawing : _drawings) {
        if (!drawing.has(id)) {
            continue;
        }
        // The search goes on after a match, as an id in two files is an error rather than a choice
        // by file order.
        if (found) {
            throw std::runtime_error(fmt::format("both {} and {} have an element \"{}\"",
                                                 found->file().filename().string(), drawing.file().filename().string(),
                                                 id));
        }
        found = &drawing;
    }
    if (!found) {
        throw std::runtime_error(fmt::format("no drawing has an element \"{}\"", id));
    }
    return *found;
}

void Drawings::render(const std::set<std::string>& ids) {
    std::vector<std::pair<const std::string, Cutout>*> missing;
    for (const std::string& id : ids) {
        // The entries are made here on one thread. The map doesn't move them afterwards, so the
        // threads below can each fill their own through a pointer. An id from an earlier call
        // isn't new and isn't rendered again.
        if (const auto [entry, isNew] = _cutouts.try_emplace(id); isNew) {
            missing.push_back(&*entry);
        }
    }
    parallelFor(missing.size(), [&](size_t i) {
        auto& [id, cutout] = *missing[i];
        cutout = find(id).cut(id);
    });
}

}  // namespace game::tools
