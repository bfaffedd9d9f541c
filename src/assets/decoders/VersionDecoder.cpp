/*
 * Hands the parsed version file to the versionsFactory of ResourcesConfig. The check comes first,
 * so an unusable file throws and leaves the known versions as they were.
 */
#include "assets/decoders/VersionDecoder.h"

#include <stdexcept>

#include "assets/ResourcesConfig.h"
#include "platform/base/Json.h"

namespace game::assets {

void VersionDecoder::decode(const Value& item, const std::string& /*libId*/) {
    const std::optional<Value> versions = readJson(item.asString());
    if (!versions || !versions->isMap()) {
        throw std::runtime_error("this is no version file");
    }
    ResourcesConfig::getInstance().versionsFactory.setConfiguration(*versions);
}

}  // namespace game::assets
