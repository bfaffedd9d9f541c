#include "packing/LibraryPacker.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>
#include <stdexcept>

#include "match3/levels/LevelFile.h"
#include "match3/levels/LevelsSettings.h"
#include "packing/AtlasPacker.h"
#include "platform/base/Json.h"
#include "platform/engine/Picture.h"
#include "platform/engine/ZipWriter.h"
#include "platform/util/Md5Extension.h"

namespace game::tools {

namespace {

namespace fs = std::filesystem;

constexpr const char* LIBRARIES = "libraries";
constexpr const char* SOUNDS = "libraries/sound/";
constexpr const char* BUILT = "built.json";  // what there is, and from what it was made
constexpr int LEVELS_IN_A_LOCATION = 15;

Bytes bytesOf(std::string_view text) {
    const auto bytes = asBytes(text);
    return {bytes.begin(), bytes.end()};
}

std::string withoutExtension(const std::string& path) {
    return fs::path(path).replace_extension().string();
}

bool isPacked(const std::string& name) {
    const std::string extension = fs::path(name).extension().string();
    return extension == ".png" || extension == ".jpg" || extension == ".mp3" || extension == ".ogg";
}

/// In the order of their names, whatever the order in which they were made.
Bytes zip(const std::map<std::string, Bytes>& files) {
    engine::ZipWriter archive;
    for (const auto& [name, content] : files) {
        archive.add(name, content,
                    isPacked(name) ? engine::ZipWriter::Packing::None : engine::ZipWriter::Packing::Deflate);
    }
    return archive.finish();
}

/// Atlases of several pages are numbered.
void addAtlas(const std::string& name, const std::map<std::string, engine::Picture>& pictures,
              std::map<std::string, Bytes>& files) {
    const std::vector<AtlasPage> pages = packAtlas(pictures);
    for (size_t i = 0; i < pages.size(); ++i) {
        const std::string page = pages.size() == 1 ? name : fmt::format("{}{}", name, i + 1);
        files[page + ".png"] = pages[i].picture.toPng();
        files[page + ".xml"] = bytesOf(pages[i].description);
    }
}

Value readJsonFile(const engine::Files& files, const std::string& file) {
    std::string reason;
    const std::optional<Value> value = readJson(files.readText(file), &reason);
    if (!value) {
        throw std::runtime_error(reason);
    }
    return *value;
}

int levelNumber(const std::string& file) {
    const int number = std::atoi(fs::path(file).filename().c_str());
    if (number < 1) {
        throw std::runtime_error(fmt::format("{} doesn't begin with a level's number", file));
    }
    return number;
}

}  // namespace

std::vector<std::string> LibraryPacker::pack() {
    _products.clear();
    findLibraries(LIBRARIES);
    addFonts();
    addLevels();
    addReplies();

    const Value before = _libraries.exists(BUILT) ? readJson(_libraries.readText(BUILT)).value_or(Value()) : Value();
    Value now = Value::map();
    std::vector<std::string> packed;
    for (const Product& product : _products) {
        const std::string stamp = stampOf(product);
        if (isUpToDate(before[product.path], stamp)) {
            now.set(product.path, before[product.path]);
        } else {
            now.set(product.path, build(product, stamp));
            packed.push_back(product.path);
        }
    }
    if (now != before) {
        removeOthers(before, now);
        writeLists(now);
        _libraries.write(BUILT, writeJson(now, JsonStyle::Indented));
    }
    return packed;
}

// What there is to pack.

void LibraryPacker::findLibraries(const std::string& folder) {
    for (const std::string& name : _content.list(folder)) {
        const std::string place = fmt::format("{}/{}", folder, name);
        const std::string path = place.substr(std::string_view(LIBRARIES).size() + 1);
        if (!fs::is_directory(_content.folder() / place)) {
            addFile(path, place);
        } else if (!name.ends_with(".zip")) {
            findLibraries(place);
        } else if (place.starts_with(SOUNDS)) {
            addSounds(path, place);
        } else {
            addArchive(path, place);
        }
    }
}

void LibraryPacker::addFile(const std::string& path, const std::string& file) {
    const auto copy = [this](const Product& product) {
        return Outputs{{product.path, _content.read(product.sources.front())}};
    };
    _products.push_back(
        {path, {file}, copy, Value::map({{"type", "file"}, {"resource_path", withoutExtension(path)}})});
}

void LibraryPacker::addArchive(const std::string& path, const std::string& folder) {
    const auto make = [this, folder](const Product& product) { return packArchive(product, folder); };
    _products.push_back(
        {path, filesIn(folder), make, Value::map({{"type", "file"}, {"resource_path", withoutExtension(path)}})});
}

void LibraryPacker::addSounds(const std::string& path, const std::string& folder) {
    const std::string target = withoutExtension(path) + "/";
    Value files = Value::map();
    for (const std::string& name : _content.list(folder)) {
        files.set(name, withoutExtension(name));
    }
    const auto copy = [this, target](const Product& product) {
        Outputs outputs;
        for (const std::string& source : product.sources) {
            outputs[target + fs::path(source).filename().string()] = _content.read(source);
        }
        return outputs;
    };
    _products.push_back({path, filesIn(folder), copy, Value::map({{"resource_path", target}, {"files", files}})});
}

void LibraryPacker::addFonts() {
    const std::vector<std::string> sources = filesIn("fonts");
    if (!sources.empty()) {
        const auto make = [this](const Product& product) { return packFonts(product); };
        _products.push_back({"sceneryLibs/fonts.zip", sources, make,
                             Value::map({{"type", "file"}, {"resource_path", "sceneryLibs/fonts"}})});
    }
}

void LibraryPacker::addLevels() {
    std::map<int, std::vector<std::string>> locations;
    for (const std::string& file : filesIn("levels")) {
        if (file.ends_with(".json")) {
            locations[(levelNumber(file) - 1) / LEVELS_IN_A_LOCATION + 1].push_back(file);
        }
    }
    for (const auto& [location, levels] : locations) {
        const std::string path = fmt::format("locations_zip/location_{}", location);
        const auto make = [this](const Product& product) { return packLevels(product); };
        _products.push_back({path + ".zip", levels, make, Value::map({{"type", "file"}, {"resource_path", path}})});
    }
}

void LibraryPacker::addReplies() {
    for (const std::string& file : filesIn("replies")) {
        const std::string name = fs::path(file).stem().string();
        const auto make = [this](const Product& product) { return packReply(product); };
        _products.push_back({fmt::format("Dynamic/commands/{}.bytes", name), {file}, make});
    }
}

// How it is packed.

LibraryPacker::Outputs LibraryPacker::packArchive(const Product& product, const std::string& folder) const {
    std::map<std::string, Bytes> files;
    std::map<std::string, std::map<std::string, engine::Picture>> atlases;
    for (const std::string& source : product.sources) {
        const fs::path name = fs::path(source).lexically_relative(folder);
        if (name.has_parent_path()) {
            atlases[name.parent_path().string()][name.stem().string()] = engine::Picture::decode(_content.read(source));
        } else {
            files[name.string()] = _content.read(source);
        }
    }
    for (const auto& [name, pictures] : atlases) {
        addAtlas(name, pictures, files);
    }
    return {{product.path, zip(files)}};
}

LibraryPacker::Outputs LibraryPacker::packFonts(const Product& product) const {
    std::map<std::string, Bytes> files;
    std::map<std::string, engine::Picture> letters;
    for (const std::string& source : product.sources) {
        const fs::path name = fs::path(source).filename();
        if (name.extension() == ".png") {
            letters[name.stem().string()] = engine::Picture::decode(_content.read(source));
        } else if (name.extension() == ".xml") {
            files[name.stem().string() + ".fnt"] = _content.read(source);
        }
    }
    addAtlas("fontsAtlas", letters, files);
    return {{product.path, zip(files)}};
}

LibraryPacker::Outputs LibraryPacker::packLevels(const Product& product) const {
    std::map<std::string, Bytes> files;
    for (const std::string& source : product.sources) {
        const int number = levelNumber(source);
        const std::string body = writeJson(readJsonFile(_content, source));
        files[fmt::format("level_{}_ab0.xml", number)] =
            bytesOf(match3::LevelFile::pack(number, body, match3::LevelsSettings().levelSalt));
    }
    return {{product.path, zip(files)}};
}

LibraryPacker::Outputs LibraryPacker::packReply(const Product& product) const {
    const std::string text = writeJson(readJsonFile(_content, product.sources.front()));
    const std::string hash = Md5Extension::encode(Md5Extension::integritySalt + text);
    return {{product.path, bytesOf(hash + text)}};
}

// What has to be packed anew.

std::vector<std::string> LibraryPacker::filesIn(const std::string& folder) const {
    std::vector<std::string> files;
    for (const std::string& name : _content.list(folder)) {
        const std::string place = fmt::format("{}/{}", folder, name);
        if (fs::is_directory(_content.folder() / place)) {
            std::ranges::move(filesIn(place), std::back_inserter(files));
        } else {
            files.push_back(place);
        }
    }
    return files;
}

/// Another program may pack otherwise.
std::string LibraryPacker::stampOf(const Product& product) const {
    const auto timeOf = [](const fs::path& file) { return fs::last_write_time(file).time_since_epoch().count(); };
    std::string stamp = fmt::format("{}", timeOf("/proc/self/exe"));
    for (const std::string& source : product.sources) {
        stamp += fmt::format("|{}:{}:{}", source, _content.size(source), timeOf(_content.folder() / source));
    }
    return Md5Extension::encode(stamp);
}

bool LibraryPacker::isUpToDate(const Value& built, std::string_view stamp) const {
    return built["stamp"].asString() == stamp && std::ranges::all_of(built["files"].items(), [&](const Value& file) {
               return _libraries.exists(file.asString());
           });
}

Value LibraryPacker::build(const Product& product, std::string_view stamp) const {
    try {
        std::string contents;
        Value files = Value::list();
        for (const auto& [path, content] : product.make(product)) {
            _libraries.write(path, content);
            files.append(path);
            contents += Md5Extension::encode(asText(content));
        }
        const std::string version = Md5Extension::encode(contents).substr(0, 8);
        return Value::map({{"stamp", stamp}, {"version", version}, {"files", files}, {"entry", product.entry}});
    } catch (const std::exception& error) {
        throw std::runtime_error(fmt::format("{}: {}", product.path, error.what()));
    }
}

void LibraryPacker::removeOthers(const Value& before, const Value& now) const {
    std::set<std::string> wanted;
    for (const auto& [path, built] : now.entries()) {
        for (const Value& file : built["files"].items()) {
            wanted.insert(file.asString());
        }
    }
    for (const auto& [path, built] : before.entries()) {
        for (const Value& file : built["files"].items()) {
            if (!wanted.contains(file.asString())) {
                _libraries.remove(file.asString());
            }
        }
    }
}

/// The file of all versions is one of the libraries itself: the game starts with it when there is no server.
void LibraryPacker::writeLists(const Value& built) const {
    constexpr const char* VERSIONS = "static_files.json";
    Value index =
        Value::map({{VERSIONS, Value::map({{"type", "file"}, {"resource_path", withoutExtension(VERSIONS)}})}});
    Value versions = Value::map();
    for (const auto& [path, library] : built.entries()) {
        if (!library["entry"].isNull()) {
            index.set(path, library["entry"]);
            versions.set(path, library["version"]);
        }
    }
    _libraries.write("Embed/embed_resources.json", writeJson(index, JsonStyle::Indented));
    _libraries.write("Embed/static_files.json", writeJson(versions, JsonStyle::Indented));
    _libraries.write(VERSIONS, writeJson(versions));
}

}  // namespace game::tools
