/*
 * Walks the content folder and turns what it finds into jobs: a path, the source files behind it,
 * and a function that makes the output. Most reading and converting waits until that function runs
 * and fills the libraries or resources of the Output it gets. The functions capture by value, as
 * they outlive the search that created them. One exception is config.game, whose files are merged
 * during the search already, because its location ranges decide which levels share an archive.
 */
#include "tools/makeLibraries/findJobs.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>
#include <set>
#include <stdexcept>

#include "match3/levels/LevelFile.h"
#include "platform/base/Json.h"
#include "platform/engine/ZipWriter.h"
#include "platform/util/Md5Extension.h"
#include "tools/makeLibraries/convertSources.h"
#include "tools/makeLibraries/farm/makeFarm.h"
#include "tools/makeLibraries/files.h"
#include "tools/makeLibraries/levels/compileLevel.h"
#include "tools/makeLibraries/makeTiles.h"
#include "tools/makeLibraries/mergeReplySource.h"
#include "tools/makeLibraries/mergeTexts.h"
#include "tools/makeLibraries/motion/renderStills.h"
#include "tools/makeLibraries/pictures/Symbols.h"
#include "tools/makeLibraries/pictures/expandDrawing.h"
#include "tools/makeLibraries/screens/makeTemplates.h"

namespace game::tools {

namespace {

// Deflate would gain next to nothing on these formats, so zipped stores them as they are. The
// comparison is case-sensitive: a .PNG is deflated, which costs time but loses nothing.
bool isCompressed(const fs::path& name) {
    const fs::path extension = name.extension();
    return extension == ".png" || extension == ".jpg" || extension == ".mp3" || extension == ".ogg" ||
           extension == ".amf3";
}

// Takes the map by value, so that a caller can move it in and its contents can be moved on into
// the archive.
Bytes zipped(FileMap files) {
    using Packing = engine::ZipWriter::Packing;
    engine::ZipWriter archive;
    for (auto& [name, content] : files) {
        archive.add(name, std::move(content), isCompressed(name) ? Packing::None : Packing::Deflate);
    }
    return archive.finish();
}

// Puts the file's name before the parser's reason, so callers needn't add it.
Value readJsonFile(const fs::path& file) {
    std::string reason;
    std::optional<Value> value = readJson(asText(readFile(file)), &reason);
    if (!value) {
        throw std::runtime_error(fmt::format("{}: {}", file.string(), reason));
    }
    return *value;
}

// All files below the folder count as sources, but convertSources gets just the direct entries, so
// a subfolder reaches it as one thing.
Job archiveJob(const fs::path& path, const fs::path& folder) {
    return {path, withIncludedFiles(listFiles(folder)),
            [=](Output& output) { output.addLibrary(path, zipped(convertSources(listFolder(folder), output))); }};
}

Job soundsJob(const fs::path& path, const fs::path& folder) {
    return {path, listFiles(folder), [=](Output& output) {
                // For sound/ui.zip the target is "sound/ui/": click.mp3 is stored as
                // sound/ui/click.mp3, and the entry maps click.mp3 to click. Folders below are
                // flattened, so file names must be unique in the whole library.
                const std::string target = fs::path(path).replace_extension().string() + "/";
                Output::Library& library = output.libraries[path];
                Value names = Value::map();
                for (const fs::path& file : listFiles(folder)) {
                    names.set(file.filename().string(), file.stem().string());
                    library.files[target + file.filename().string()] = readFile(file);
                }
                library.entry = Value::map({{"resource_path", target}, {"files", names}});
            }};
}

Job singleFileJob(const fs::path& path, const fs::path& file) {
    return {path, withIncludedFiles({file}), [=](Output& output) {
                // The outputs take their names from convertSources and only the folder from the
                // job's path, so a conversion is free to change the extension or yield several
                // files.
                for (auto& [name, content] : convertSources({file}, output)) {
                    output.addLibrary(path.parent_path() / name, std::move(content));
                }
            }};
}

/// NAME.tiles.svg becomes a library NAME_COLUMN_ROW/NAME.zip with the texture NAME for each tile.
Job tilesJob(const fs::path& path, const fs::path& file) {
    return {path, withIncludedFiles({file}), [=](Output& output) {
                // The first stem drops ".svg", the second ".tiles": a/map.tiles.svg gives "map",
                // and a tile "2_0" goes to a/map_2_0/map.zip, which holds map.jpg.
                const std::string name = path.stem().stem();
                for (auto& [tile, jpeg] : makeTiles(file)) {
                    output.addLibrary(path.parent_path() / fmt::format("{0}_{1}/{0}.zip", name, tile),
                                      zipped({{name + ".jpg", std::move(jpeg)}}));
                }
            }};
}

/// Each still of the folder's *.stills files becomes a PNG file beside the folder.
Job stillsJob(const fs::path& path, const fs::path& folder) {
    constexpr int SIZE = 256;
    return {path, withIncludedFiles(listFiles(folder)), [=](Output& output) {
                // Only the *.stills files directly in the folder are rendered, though everything
                // below it counts as a source. Names must differ across these files, as all
                // pictures land in one folder.
                for (const fs::path& file : listFolder(folder)) {
                    if (file.extension() == ".stills") {
                        for (const auto& [name, bitmap] : renderStills(file, SIZE)) {
                            output.addLibrary(path.parent_path() / (name + ".png"), bitmap.toPng());
                        }
                    }
                }
            }};
}

// Descends until it meets something that makes a library by itself. `prefix` is the path so far,
// relative to the folder where the search began and empty at the top. The order of the tests
// matters: a drawing of tiles is also a plain file, and a folder of stills would otherwise be
// searched like any other.
void findLibraries(const fs::path& folder, const fs::path& prefix, std::vector<Job>& jobs) {
    for (const fs::path& source : listFolder(folder)) {
        const fs::path path = prefix / source.filename();
        if (source.string().ends_with(".tiles.svg")) {
            jobs.push_back(tilesJob(path, source));
        } else if (!fs::is_directory(source)) {
            jobs.push_back(singleFileJob(path, source));
        } else if (source.filename() == "stills") {
            jobs.push_back(stillsJob(path, source));
        } else if (source.extension() != ".zip") {
            findLibraries(source, path, jobs);
        } else {
            // Only the topmost folder decides: sound/ui.zip is a library of sounds, a/sound/ui.zip
            // an ordinary archive.
            jobs.push_back(*path.begin() == "sound" ? soundsJob(path, source) : archiveJob(path, source));
        }
    }
}

// Unlike in findLibraries, folder names have no meaning here: each file at any depth is a job for
// itself.
void findResources(const fs::path& folder, std::vector<Job>& jobs) {
    for (const fs::path& file : listFiles(folder)) {
        const fs::path path = file.lexically_relative(folder);
        jobs.push_back({"resources" / path, withIncludedFiles({file}), [=](Output& output) {
                            for (auto& [name, content] : convertSources({file}, output)) {
                                output.resources[path.parent_path() / name] = std::move(content);
                            }
                        }});
    }
}

void findFonts(const fs::path& folder, std::vector<Job>& jobs) {
    constexpr const char* PATH = "sceneryLibs/fonts.zip";
    const std::vector<fs::path> sources = listFiles(folder);
    const auto make = [=](Output& output) {
        std::vector<fs::path> glyphs;
        FileMap files;
        // The pictures are packed together into one atlas, while each .xml keeps its content and
        // only changes its extension to .fnt. Files of other kinds are ignored.
        for (const fs::path& file : sources) {
            if (file.extension() == ".png") {
                glyphs.push_back(file);
            } else if (file.extension() == ".xml") {
                files[file.stem().string() + ".fnt"] = readFile(file);
            }
        }
        files.merge(makeAtlas("fontsAtlas", glyphs));
        output.addLibrary(PATH, zipped(std::move(files)));
    };
    if (!sources.empty()) {
        jobs.push_back({PATH, sources, make});
    }
}

void findScreens(const fs::path& content, std::vector<Job>& jobs) {
    // Each screen library gets the same source list, because makeTemplates receives all of it: the
    // screens of every library, the kit's components, and those files under libraries that Symbols
    // accepts.
    std::vector<fs::path> sources = listFiles(content / "screens");
    std::ranges::copy_if(listFiles(content / "libraries"), std::back_inserter(sources), Symbols::isSource);
    for (const fs::path& library : listFolder(content / "screens")) {
        if (library.filename() != "kit") {
            const std::string path = fmt::format("sceneryLibs/{}.zip", library.filename().string());
            jobs.push_back({path, sources,
                            [=](Output& output) { output.addLibrary(path, zipped(makeTemplates(library, sources))); }});
        }
    }
}

void findTexts(const fs::path& content, std::vector<Job>& jobs) {
    const std::vector<fs::path> texts = listFiles(content / "texts");
    std::vector<fs::path> fonts = listFiles(content / "fonts");
    std::erase_if(fonts, [](const fs::path& file) { return file.extension() != ".xml"; });
    const auto make = [=](Output& output) {
        for (const auto& [language, translations] : mergeTexts(texts, fonts)) {
            output.addLibrary(fmt::format("locale/{}.zip", language),
                              zipped({{language + ".json", toBytes(writeJson(translations))}}));
        }
    };
    if (!texts.empty()) {
        std::vector<fs::path> sources = texts;
        std::ranges::copy(fonts, std::back_inserter(sources));
        // One job makes all languages, as they come out of a single mergeTexts call; its path is
        // only the folder that they share.
        jobs.push_back({"locale", sources, make});
    }
}

// Merges in the order of `sources`. Callers pass the sorted result of listFiles, so the outcome
// doesn't depend on the file system. readJsonFile stands outside the try because its errors name
// the file already.
Value mergedReply(const std::vector<fs::path>& sources) {
    Value response = Value::map();
    for (const fs::path& file : sources) {
        const Value source = readJsonFile(file);
        try {
            mergeReplySource(response, source);
        } catch (const std::runtime_error& error) {
            throw std::runtime_error(fmt::format("{}: {}", file.string(), error.what()));
        }
    }
    return Value::map({{"response", response}});
}

/// The location whose range in the game configuration holds the level; 0 if there is none.
int locationOf(int level, const Value& locations) {
    // Both ends belong to a range and the first match wins: with ranges 1 to 15 and 16 to 30,
    // level 15 is in the first and level 16 in the second. As 0 means none, it can't serve as the
    // number of a location.
    for (const Value& location : locations.items()) {
        if (location["levelBegin"].asInt() <= level && level <= location["levelEnd"].asInt()) {
            return location["location"].asInt();
        }
    }
    return 0;
}

FileMap packLevels(const std::vector<fs::path>& sources) {
    FileMap files;
    for (const fs::path& file : sources) {
        const int number = levelNumber(file);
        const std::string signedLevel =
            match3::LevelFile::pack(number, writeJson(compileLevel(file)), Md5Extension::integritySalt);
        // emplace refuses a name that is already there, so two sources for level 7, both claiming
        // level_7_ab0.xml, stop the job instead of one being dropped silently. Equal numbers have
        // the same location, so duplicates meet in one archive.
        if (!files.emplace(fmt::format("level_{}_ab0.xml", number), toBytes(signedLevel)).second) {
            throw std::runtime_error(fmt::format("two files are level {}", number));
        }
    }
    return files;
}

void findLevels(const fs::path& folder, const Value& gameConfig, std::vector<Job>& jobs) {
    std::map<int, std::vector<fs::path>> locations;
    for (const fs::path& file : findLevelSources(folder)) {
        locations[locationOf(levelNumber(file), gameConfig["locations"])].push_back(file);
    }
    for (const auto& [location, levels] : locations) {
        const std::string path = fmt::format("locations_zip/location_{}.zip", location);
        // Levels that no range holds are gathered under location 0. Their job fails when it runs,
        // not during the search, so the other jobs are still found. `sources` in here are the
        // level files alone, not the wider set below.
        const auto make = [path, isNowhere = location == 0, sources = levels](Output& output) {
            if (isNowhere) {
                throw std::runtime_error(fmt::format("{}: no location of locations.json has level {}",
                                                     sources.front().string(), levelNumber(sources.front())));
            }
            output.addLibrary(path, zipped(packLevels(sources)));
        };
        // A set, so that a file which several levels use is listed once.
        std::set<fs::path> sources;
        for (const fs::path& level : levels) {
            std::ranges::copy(filesOfLevel(level), std::inserter(sources, sources.end()));
        }
        jobs.push_back({path, {sources.begin(), sources.end()}, make});
    }
}

// Keeps the path beside each content, so that makeFarm can name the file in its errors.
std::vector<JsonSource> readJsonSources(const fs::path& folder) {
    std::vector<JsonSource> sources;
    for (const fs::path& file : listFiles(folder)) {
        sources.push_back({file.string(), readJsonFile(file)});
    }
    return sources;
}

void findReplies(const fs::path& content, std::vector<Job>& jobs) {
    const fs::path farm = content / "farm";
    const fs::path newPlayer = content / "replies/user.template";
    const fs::path texts = content / "texts";
    for (const fs::path& command : listFolder(content / "replies")) {
        const std::string path = fmt::format("Dynamic/commands/{}.bytes", command.filename().string());
        const bool hasFarm = command.filename() == "config.game" && fs::exists(farm);
        std::vector<fs::path> sources = listFiles(command);
        if (hasFarm) {
            // makeFarm reads these three folders, so their files are sources of config.game as
            // well as its own.
            for (const fs::path& folder : {farm, newPlayer, texts}) {
                std::ranges::copy(listFiles(folder), std::back_inserter(sources));
            }
        }
        const auto make = [=](Output& output) {
            Value reply = mergedReply(listFiles(command));
            if (hasFarm) {
                Value response = reply.edit("response");
                // The farm is merged last, onto what the reply's own files have given. The English
                // texts stand for all languages here, as makeFarm needs one language to look up
                // ids.
                mergeReplySource(response, makeFarm(readJsonSources(farm), readJsonSources(newPlayer),
                                                    mergeTexts(listFiles(texts))["en"]["translations"]));
            }
            // Written out once, because the checksum must cover exactly the characters that follow
            // it. The salt goes into the checksum but not into the file.
            const std::string text = writeJson(reply);
            output.resources[path] = toBytes(Md5Extension::encode(Md5Extension::integritySalt + text) + text);
        };
        jobs.push_back({path, sources, make});
    }
}

}  // namespace

std::vector<Job> findJobs(const fs::path& content) {
    std::vector<Job> jobs;
    findLibraries(content / "libraries", {}, jobs);
    findResources(content / "resources", jobs);
    findFonts(content / "fonts", jobs);
    findScreens(content, jobs);
    findTexts(content, jobs);
    // Levels need the location ranges, so the files of config.game are read here already, and a
    // broken one makes findJobs itself throw. The farm's share isn't part of this merge, so the
    // ranges must come from the reply's own files.
    findLevels(content / "levels", mergedReply(listFiles(content / "replies/config.game"))["response"], jobs);
    findReplies(content, jobs);
    return jobs;
}

}  // namespace game::tools
