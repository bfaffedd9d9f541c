/*
 * Parses a text as JSON and registers it only if it is a map; otherwise it throws, and nothing is
 * registered.
 */
#include "assets/decoders/JsonResourceDecoder.h"

#include <stdexcept>

#include "assets/libraries/AssetManager.h"
#include "platform/base/Json.h"

namespace game::assets {

void JsonResourceDecoder::decode(const Value& item, const std::string& libId) {
    // This preset reason serves for valid JSON of another kind, such as a list.
    std::string reason = "this is no map";
    const std::optional<Value> object = readJson(item.asString(), &reason);
    if (!object || !object->isMap()) {
        throw std::runtime_error(reason);
    }
    AssetManager::addObject(libId, *object);
}

}  // namespace game::assets
