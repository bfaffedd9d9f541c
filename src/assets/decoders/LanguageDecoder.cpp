/*
 * Loads the texts of a language, then resets the dynamic font and announces the change. This order
 * lets listeners find the new texts already in place.
 */
#include "assets/decoders/LanguageDecoder.h"

#include "display/tree/Scenery.h"
#include "services/text/T.h"

namespace game::assets {

void LanguageDecoder::decode(const Value& item, const std::string& libId) {
    const Ref<IAssetWrapper> archive = getAssetWrapper(item);
    services::T::init(archive->getText(libId + ".json"), libId);
    archive->dispose();
    if (display::Scenery::current) {
        display::Scenery::current->resetDynamicFont();
    }
    _eventDispatcher.dispatchEvent(events::Event(std::string(services::T::LANG_CHANGED)));
}

}  // namespace game::assets
