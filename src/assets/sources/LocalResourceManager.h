#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Bytes.h"
#include "platform/base/Value.h"

namespace game::engine {
class Files;
}

namespace game::assets {

/// The libraries that were downloaded in earlier runs, each with the version it had. Libraries are identified by their
/// paths on the server.
///
/// Whenever the game is stopped, the next start finds each library whole, in its old or its new version.
class LocalResourceManager {
public:
    explicit LocalResourceManager(const engine::Files& files);

    bool hasFile(std::string_view libId) const;
    /// Empty if the version is unknown.
    std::string getVersion(std::string_view libId) const;
    /// The version of the packed copy at the time of the download. Empty if there was none, or if it wasn't noted yet.
    std::string getPackedVersion(std::string_view libId) const;
    /// Throws if the file can't be read.
    Bytes getFile(std::string_view libId) const;

    /// Returns false if the disk is full or the write failed; the previous copy is then kept. Throws
    /// std::invalid_argument for a path that can't be a file's name.
    bool saveOrUpdateFile(std::string_view libId, std::span<const std::byte> content, std::string_view version,
                          std::string_view packedVersion);
    /// Removes a library that has turned out to be unusable.
    void removeFile(std::string_view libId);

private:
    std::vector<std::string> othersWithFileOf(std::string_view libId) const;
    void forgetVersions(std::string_view libId);
    bool write(const std::string& file, std::span<const std::byte> content) const;
    void saveVersions() const;

    const engine::Files& _files;
    Value _savedVersions = Value::map();
};

}  // namespace game::assets
