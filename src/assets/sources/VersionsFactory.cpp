/*
 * Looks up a file's version in the version map, with the "version" parameter of the configuration
 * as fallback.
 */
#include "assets/sources/VersionsFactory.h"

#include "assets/ResourcesConfig.h"

namespace game::assets {

std::string VersionsFactory::getFileVersion(std::string_view relativePath) const {
    return hasStaticFile(relativePath) ? _versions[relativePath].toText() : _config.parameter("version");
}

}  // namespace game::assets
