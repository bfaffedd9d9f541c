/*
 * Registers the item as it is, without checking that it is a text.
 */
#include "assets/decoders/StringResourceDecoder.h"

#include "assets/libraries/AssetManager.h"

namespace game::assets {

void StringResourceDecoder::decode(const Value& item, const std::string& libId) {
    AssetManager::addObject(libId, item);
}

}  // namespace game::assets
