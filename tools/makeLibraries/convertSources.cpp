/*
 * Turns the sources of a library into its files, choosing a converter for each by the ending of
 * its path. Sources are converted in parallel, each into a result of its own, and the results are
 * then joined in the order of the sources, so that threads share nothing and name clashes are
 * found in one place. Folders of pictures go through renderPictures(), which first collects what
 * is to be drawn, then draws it in parallel and at last fills the atlas in a fixed order.
 */
#include "tools/makeLibraries/convertSources.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>
#include <list>
#include <stdexcept>

#include "tools/makeLibraries/files.h"
#include "tools/makeLibraries/makeIcons.h"
#include "tools/makeLibraries/makeMap.h"
#include "tools/makeLibraries/motion/makeSkeleton.h"
#include "tools/makeLibraries/motion/renderStills.h"
#include "tools/makeLibraries/parallelFor.h"
#include "tools/makeLibraries/pictures/Atlas.h"
#include "tools/makeLibraries/pictures/Drawing.h"
#include "tools/makeLibraries/pictures/Symbols.h"

namespace game::tools {

namespace {

/// The stills of an atlas fill a square of 84 units.
constexpr int STILL_SIZE = 126;
// Pixels for each unit: 126 / 1.5 = 84.
constexpr float STILL_DENSITY = 1.5F;

FileMap convertAtlas(const fs::path& folder, Output&) {
    return makeAtlas(folder.filename(), listFiles(folder));
}

FileMap convertToJpeg(const fs::path& file, Output&) {
    return {{file.stem(), Drawing(file).render().toJpeg()}};
}

FileMap convertToPng(const fs::path& file, Output&) {
    return {{file.stem().string() + ".png", Drawing(file).render().toPng()}};
}

FileMap copyAsItIs(const fs::path& file, Output&) {
    return {{file.filename(), readFile(file)}};
}

// Order matters in the table below, since endings overlap: "a.jpg.svg" ends with ".svg" too, and
// "/skeleton/" with "/". The empty ending fits every path, so it has to stay last, and the search
// in convertSources() can rely on finding something.
struct SourceKind {
    std::string_view ending;  ///< of the source's path, to which a slash is added for a folder
    FileMap (*convert)(const fs::path& source, Output& output);
};

/// The first that matches is taken.
constexpr SourceKind SOURCE_KINDS[] = {
    {"/skeleton/", makeSkeleton},  //
    {"/", convertAtlas},           //
    {"/map.svg", makeMap},         //
    {".icons.svg", makeIcons},     //
    {".jpg.svg", convertToJpeg},   //
    {".svg", convertToPng},        //
    {"", copyAsItIs},
};

// The decoder sees bytes and no path, so the file's name is put before its message here.
Bitmap readPng(const fs::path& file) {
    try {
        return Bitmap::fromPng(readFile(file));
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(fmt::format("{}: {}", file.string(), error.what()));
    }
}

Atlas renderPictures(const std::vector<fs::path>& sources) {
    struct Picture {
        std::string name;
        std::function<Bitmap()> render;
        Bitmap bitmap = {};
    };
    // Lists, because the tasks below keep references to these elements while more are added; a
    // vector would move them as it grows. They have to outlive parallelFor(), which runs the
    // tasks.
    std::list<Drawing> sheets;
    std::list<Symbols> symbolFiles;
    // Collected ahead of the main loop, so that each symbol file gets the whole kit wherever its
    // parts stand among the sources.
    std::vector<fs::path> kit;
    std::ranges::copy_if(sources, std::back_inserter(kit), [](const fs::path& file) {
        return Symbols::isSource(file) && file.parent_path().filename() == "kit";
    });
    std::vector<Picture> pictures;
    Atlas atlas;
    for (const fs::path& file : sources) {
        if (file.extension() == ".stills") {
            // Stills are rendered at once and not as tasks, so they enter the atlas before all
            // other pictures.
            for (auto& [name, bitmap] : renderStills(file, STILL_SIZE)) {
                bitmap.density = STILL_DENSITY;
                atlas.add(name, std::move(bitmap));
            }
        } else if (file.string().find("/stills/") != std::string::npos) {
            continue;  // the art that stills are made of
        } else if (Symbols::isSource(file)) {
            const Symbols& symbols = symbolFiles.emplace_back(file, kit);
            for (const auto& [id, shape] : symbols.shapes()) {
                // The name is copied into the task, while the symbols are referred to.
                pictures.push_back({id, [&symbols, name = id] { return symbols.render(name); }});
            }
        } else if (file.string().ends_with(".sheet.svg")) {
            const Drawing& sheet = sheets.emplace_back(file);
            for (const std::string& id : sheet.topGroups()) {
                pictures.push_back({id, [&sheet, id] { return sheet.cut(id).bitmap; }});
            }
        } else if (file.string().ends_with(".centred.svg")) {
            const Drawing& sheet = sheets.emplace_back(file);
            for (const std::string& id : sheet.topGroups()) {
                pictures.push_back({id, [&sheet, id] { return sheet.cut(id).centred(); }});
            }
        } else if (file.extension() == ".svg") {
            pictures.push_back({file.stem(), [&file] { return Drawing(file).render(); }});
        } else {
            pictures.push_back({file.stem(), [&file] { return readPng(file); }});
        }
    }
    // Each task writes to its own element and the vector no longer grows, so no lock is needed for
    // the results.
    parallelFor(pictures.size(), [&](size_t i) { pictures[i].bitmap = pictures[i].render(); });
    // Added one after another in the order of the sources, whichever picture was finished first.
    for (Picture& picture : pictures) {
        atlas.add(picture.name, std::move(picture.bitmap));
    }
    return atlas;
}

}  // namespace

FileMap convertSources(const std::vector<fs::path>& sources, Output& output) {
    std::vector<FileMap> converted(sources.size());
    std::vector<Output> outside(sources.size());
    parallelFor(sources.size(), [&](size_t i) {
        // The slash lets a folder match the endings for folders: "shop" becomes "shop/" and is
        // made into an atlas.
        const std::string path = sources[i].string() + (fs::is_directory(sources[i]) ? "/" : "");
        const auto matches = [&](const SourceKind& kind) { return path.ends_with(kind.ending); };
        converted[i] = std::ranges::find_if(SOURCE_KINDS, matches)->convert(sources[i], outside[i]);
    });
    FileMap files;
    for (size_t i = 0; i < sources.size(); ++i) {
        files.merge(converted[i]);
        if (!converted[i].empty()) {  // merge() leaves the names that were taken
            throw std::runtime_error(fmt::format("two sources become {}", converted[i].begin()->first));
        }
        output.libraries.merge(outside[i].libraries);
        output.resources.merge(outside[i].resources);
    }
    return files;
}

FileMap makeAtlas(const std::string& name, const std::vector<fs::path>& sources) {
    return renderPictures(sources).files(name);
}

}  // namespace game::tools
