/*
 * Keeps downloaded libraries as files in one folder, next to a JSON list of their versions. The
 * list is held in memory and written again after a library is saved or removed. File names are
 * library paths without slashes, so two paths can share one file, and the list tells whose it is.
 * Failed writes are reported as false, not thrown.
 */
#include "assets/sources/LocalResourceManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "platform/base/Json.h"
#include "platform/engine/Files.h"
#include "platform/util/tryTo.h"
#include "services/storage/FullDiskManager.h"

namespace game::assets {

namespace {

constexpr std::string_view FOLDER = "resources";
constexpr std::string_view VERSIONS = "versions.json";

/// Each library is one file directly in the folder.
std::string idToFilename(std::string_view libId) {
    std::string name(libId);
    // "sceneryLibs/common.zip" becomes "sceneryLibscommon.zip". Different paths can collide:
    // "a/bc" and "ab/c" both become "abc".
    std::erase(name, '/');
    return name;
}

std::string place(std::string_view file) {
    return fmt::format("{}/{}", FOLDER, file);
}

std::string placeOf(std::string_view libId) {
    const std::string file = idToFilename(libId);
    // Tested after the slashes are gone, so "/versions.json" is refused as well. A library under
    // that name would overwrite the version list, and one with a leading dot would be deleted at
    // the next start.
    if (file.empty() || file.starts_with('.') || file == VERSIONS) {
        throw std::invalid_argument(fmt::format("\"{}\" is no name for a library", libId));
    }
    return place(file);
}

/// The key of the packed copy's version, which stands beside the library's own. No library's path begins with a dot.
std::string packedKey(std::string_view libId) {
    return fmt::format(".packed/{}", libId);
}

}  // namespace

LocalResourceManager::LocalResourceManager(const engine::Files& files) : _files(files) {
    for (const std::string& file : _files.list(FOLDER)) {
        if (file.starts_with('.')) {  // left by a write that was cut off
            tryTo("remove a part of a library", [&] { _files.remove(place(file)); });
        }
    }
    if (_files.exists(place(VERSIONS))) {
        tryTo("read the versions of saved libraries", [&] {
            // If the list can't be used, the map stays empty: the versions are unknown, but the
            // saved files can still be found.
            Value versions = readJson(_files.readText(place(VERSIONS))).value_or(Value());
            _savedVersions = versions.isMap() ? versions : Value::map();
        });
    }
}

bool LocalResourceManager::hasFile(std::string_view libId) const {
    try {
        const bool isThere = _files.size(placeOf(libId)) > 0;
        // A file without a version is accepted unless another path claims it. If "a/bc" was saved
        // last, "ab/c" finds the file "abc" but has no entry, so the answer is no. Names that
        // placeOf refuses also end as false.
        return isThere && (_savedVersions.has(libId) || othersWithFileOf(libId).empty());
    } catch (const std::exception&) {
        return false;
    }
}

std::string LocalResourceManager::getVersion(std::string_view libId) const {
    return _savedVersions.has(libId) ? _savedVersions[libId].toText() : "";
}

std::string LocalResourceManager::getPackedVersion(std::string_view libId) const {
    return getVersion(packedKey(libId));
}

Bytes LocalResourceManager::getFile(std::string_view libId) const {
    return _files.read(placeOf(libId));
}

/// Paths that differ only in their slashes share one file: it belongs to the last that was saved.
std::vector<std::string> LocalResourceManager::othersWithFileOf(std::string_view libId) const {
    const std::string file = idToFilename(libId);
    std::vector<std::string> others;
    for (const auto& [id, version] : _savedVersions.entries()) {
        // Keys of packed versions can't match: their file names begin with a dot, which placeOf
        // has already refused for this library.
        if (id != libId && idToFilename(id) == file) {
            others.push_back(id);
        }
    }
    return others;
}

bool LocalResourceManager::saveOrUpdateFile(std::string_view libId, std::span<const std::byte> content,
                                            std::string_view version, std::string_view packedVersion) {
    // The file is written before the versions change, so after a failure they still describe the
    // previous copy.
    if (content.empty() || !write(placeOf(libId), content)) {
        return false;
    }
    // The file now holds this library, so entries of other paths that share it would be wrong. The
    // loop runs over a separate list of names, which makes it possible to remove entries on the
    // way.
    for (const std::string& other : othersWithFileOf(libId)) {
        forgetVersions(other);
    }
    // Clears the old packed version as well, which would otherwise remain when the new one is
    // empty.
    forgetVersions(libId);
    _savedVersions.set(libId, version);
    if (!packedVersion.empty()) {
        _savedVersions.set(packedKey(libId), packedVersion);
    }
    saveVersions();
    return true;
}

void LocalResourceManager::removeFile(std::string_view libId) {
    tryTo("remove a saved library", [&] {
        // Comes first, so that the versions are kept if the file can't be removed.
        _files.remove(placeOf(libId));
        forgetVersions(libId);
        saveVersions();
    });
}

void LocalResourceManager::forgetVersions(std::string_view libId) {
    _savedVersions.remove(libId);
    _savedVersions.remove(packedKey(libId));
}

void LocalResourceManager::saveVersions() const {
    write(place(VERSIONS), asBytes(writeJson(_savedVersions)));
}

bool LocalResourceManager::write(const std::string& file, std::span<const std::byte> content) const {
    if (!services::FullDiskManager::checkFreeSpace(static_cast<int64_t>(content.size()))) {
        return false;
    }
    try {
        _files.write(file, content);
        return true;
    } catch (const std::exception& error) {
        // A full disk is left to FullDiskManager; only other failures are logged here.
        if (!services::FullDiskManager::checkIsFullDiskException(error, file)) {
            Cc::warn(fmt::format("Can't save a library: {}", error.what()));
        }
        return false;
    }
}

}  // namespace game::assets
