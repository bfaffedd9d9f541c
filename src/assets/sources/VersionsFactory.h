#pragma once

#include <string>
#include <string_view>

#include "platform/base/Value.h"

namespace game::assets {

class ResourcesConfig;

/// Which version of each file the server has now: the version file's content, a map from paths to versions.
class VersionsFactory {
public:
    explicit VersionsFactory(const ResourcesConfig& config) : _config(config) {}

    void setConfiguration(const Value& versions) { _versions = versions; }

    /// For files that the version file doesn't list, and before there is one, the version in the start parameters.
    std::string getFileVersion(std::string_view relativePath) const;
    /// False until the version file is loaded.
    bool hasStaticFile(std::string_view relativePath) const { return _versions.has(relativePath); }

private:
    const ResourcesConfig& _config;
    Value _versions;
};

}  // namespace game::assets
