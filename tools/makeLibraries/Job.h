#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "platform/base/Bytes.h"
#include "platform/base/Value.h"

namespace game::tools {

/// Contents by path: in an archive, or in the output folder.
using FileMap = std::map<std::string, Bytes>;

/// What a job makes.
struct Output {
    /// A library that the game can ask for by its path.
    struct Library {
        Value entry;  ///< for the list of packed libraries: where its files are
        FileMap files;
    };

    std::map<std::string, Library> libraries;
    /// Files that the game reads directly; they are in no list and have no version.
    FileMap resources;

    /// Adds a library that is a single file, such as an archive.
    void addLibrary(const std::string& path, Bytes content) {
        const std::string resourcePath = std::filesystem::path(path).replace_extension().string();
        libraries[path].entry = Value::map({{"type", "file"}, {"resource_path", resourcePath}});
        libraries[path].files[path] = std::move(content);
    }
};

/// The unit of work: it runs again as a whole when one of its sources is added, changed or removed.
struct Job {
    std::string name;
    std::vector<std::filesystem::path> sources;
    /// Runs on any thread. Throws std::runtime_error for what is wrong with a source.
    std::function<void(Output&)> make;
};

}  // namespace game::tools
