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
    /// Empty when it isn't known.
    std::string getVersion(std::string_view libId) const;

    /// What is listed; null where there is none.
    const Value& getLibData(std::string_view libId) const { return _config[libId]; }
    /// Also where there is none: it can't be loaded, as one file that is missing.
    bool isFile(std::string_view libId) const;
    /// Where its one resource is, or what the paths of all its resources begin with.
    const std::string& getResourcePath(std::string_view libId) const;

private:
    Value _config;
    Value _versions;
};

}  // namespace game::assets
