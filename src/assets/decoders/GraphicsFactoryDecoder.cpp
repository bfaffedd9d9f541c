/*
 * Turns an archive into a library registered with AssetManager, and waits for the library's
 * "complete" event only if it isn't ready on return.
 */
#include "assets/decoders/GraphicsFactoryDecoder.h"

#include "assets/libraries/AssetManager.h"

namespace game::assets {

void GraphicsFactoryDecoder::decode(const Value& item, const std::string& libId) {
    const Ref<AssetsLibrary> library = AssetManager::addAssetsFromAsset(libId, getAssetWrapper(item));
    if (library->isReallyReady()) {
        dispatchEvent(events::Event(events::Event::COMPLETE));
    } else {
        waitDecodingAgentForCompleteEvent(library);
    }
}

}  // namespace game::assets
