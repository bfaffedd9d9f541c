// The configuration that loaders use.
#pragma once

#include <string>
#include <string_view>

#include "assets/sources/EmbedResourceManager.h"
#include "assets/sources/LocalResourceManager.h"
#include "assets/sources/VersionsFactory.h"
#include "platform/base/Value.h"
#include "platform/context/AppContext.h"

namespace game::assets {

/// Where resources are served, in which versions, and which copies of them this device has. The application's
/// configuration derives from it. The only instance is created after the engine.
class ResourcesConfig : public Object {
public:
    static constexpr std::string_view VERSIONS_PATH = "static_files.json";

    static ResourcesConfig& getInstance() { return context::AppContext::get<ResourcesConfig>(); }

    ResourcesConfig();

    /// The start parameters; null before there are any.
    virtual const Value& config() const = 0;
    /// Only phones keep what they have downloaded.
    virtual bool isMobile() const = 0;

    /// The text of a start parameter; empty where there is none.
    std::string parameter(std::string_view name) const;

    /// The address of a resource, with the version it has now or, to get past caches, with the present time.
    std::string getFullPath(std::string_view relativePath, bool noCache = false) const;
    /// The full path of the version file itself.
    std::string getFullPathVersionsJson(std::string_view relativePath) const;

    std::string SERVER_VERSION = "unknown";  ///< sent to the server; set at start-up

    VersionsFactory versionsFactory;
    LocalResourceManager localResources;
    EmbedResourceManager embedResources;

private:
};

}  // namespace game::assets
