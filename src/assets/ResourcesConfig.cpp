/*
 * Builds the addresses of resources from the start parameters and the known file versions.
 */
#include "assets/ResourcesConfig.h"

#include <fmt/format.h>

#include <stdexcept>

#include "platform/engine/Clock.h"
#include "platform/engine/Engine.h"

namespace game::assets {

// The config() of the derived class can't be called yet while these members are constructed,
// although versionsFactory already receives this object.
ResourcesConfig::ResourcesConfig()
    : versionsFactory(*this),
      localResources(engine::Engine::current().files()),
      embedResources(engine::Engine::current().resources()) {}

std::string ResourcesConfig::parameter(std::string_view name) const {
    const Value& value = config()[name];
    return value.isNull() ? "" : value.toText();
}

std::string ResourcesConfig::getFullPath(std::string_view relativePath, bool noCache) const {
    const std::string version = noCache ? std::to_string(engine::Engine::current().clock().utcMilliseconds())
                                        : versionsFactory.getFileVersion(relativePath);
    // With "res/" as the "resources" parameter, "a.zip" in version 7 becomes "res/a.zip?v=7". No
    // slash is inserted between the two parts.
    return fmt::format("{}{}?v={}", parameter("resources"), relativePath, version);
}

std::string ResourcesConfig::getFullPathVersionsJson(std::string_view relativePath) const {
    // The version comes from a start parameter, because versionsFactory gets its versions from
    // this very file.
    return fmt::format("{}{}?v={}", parameter("resources"), relativePath, parameter("staticVersion"));
}

}  // namespace game::assets
