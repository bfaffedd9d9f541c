#pragma once

#include <string>
#include <string_view>

#include "platform/base/Value.h"

namespace game::engine {
class Resources;
}

namespace game::assets {

/// The libraries that come with the game. Two packed texts list them, both by the libraries' paths on the server:
///
///     Embed/embed_resources    {"sceneryLibs/common.zip": {"type": "file", "resource_path": "sceneryLibs/common"},
///                               "sound/common.zip": {"resource_path": "sound/common/", "files": {"click.mp3":
///                               "click"}}}
///     Embed/static_files       {"sceneryLibs/common.zip": "5d41402a"}
///
/// A library is one packed resource, or several.
class EmbedResourceManager {
public:
    explicit EmbedResourceManager(const engine::Resources& resources);

    bool hasLib(std::string_view libId) const { return _config.has(libId); }
    /// Whether the library should have come with the game, but the list of packed libraries is damaged and lacks it.
    bool isLost(std::string_view libId) const;
    /// Empty if the version is unknown.
    std::string getVersion(std::string_view libId) const;

    /// The library's entry in the list; null if it isn't listed.
    const Value& getLibData(std::string_view libId) const { return _config[libId]; }
    /// Whether the library is a single file. Also true for an unlisted one, which then fails to load as a missing file.
    bool isFile(std::string_view libId) const;
    /// The path of the library's single resource, or the common prefix of its resources.
    const std::string& getResourcePath(std::string_view libId) const;

private:
    Value _config;
    Value _versions;
};

}  // namespace game::assets
