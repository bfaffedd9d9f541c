/*
 * Loads the library behind a piece of clothing and turns the piece's elements into slot settings.
 * load() holds the library and subscribes to it; whether it is ready at once or reports later,
 * becomeReady() passes the news on a single time. getSlotsConfig() can be read from then until
 * unload(), which resets the item.
 */
#include "widgets/characters/CharacterSkinItem.h"

#include <stdexcept>

#include "assets/libraries/AssetManager.h"

namespace game::widgets {

using assets::AssetManager;

void CharacterSkinItem::load(Delegate<void()> onReady) {
    _onReady = std::move(onReady);
    if (_libUrl.empty()) {
        becomeReady();
        return;
    }
    _lock = AssetManager::hold(_libUrl);
    const Ref<assets::AssetsLibrary> library = AssetManager::getByName(_libUrl, refTo(this));
    if (library && library->isReallyReady()) {
        becomeReady();
    }
}

void CharacterSkinItem::becomeReady() {
    // Readiness can arrive both from load() and from the subscription, and the flag lets only the
    // first through. Without a callback the flag stays untouched.
    if (_onReady && !std::exchange(_isReady, true)) {
        _onReady();
    }
}

void CharacterSkinItem::unload() {
    // Cleared first, so a late library notice finds no callback and is ignored.
    _onReady = {};
    _isReady = false;
    AssetManager::unsubscribeLibrary("", this);
    _lock.release();
}

std::vector<CharacterSkinSlotItem> CharacterSkinItem::getSlotsConfig() const {
    // load() counts a piece without a library as ready, so here it simply changes no slots.
    if (_libUrl.empty()) {
        return {};
    }
    const Ref<assets::AssetsLibrary> library = AssetManager::getByName(_libUrl);
    if (!library || !library->isReallyReady()) {
        throw std::runtime_error("Lib " + _libUrl + " not ready");
    }
    std::vector<CharacterSkinSlotItem> slots;
    for (const Value& element : _elements.items()) {
        const std::string picture = element["tex"].toText();
        slots.push_back({element["slot"].toText(),
                         picture == "EMPTY" ? nullptr : library->getAtlas()->getTexture(picture),
                         {static_cast<float>(element["pX"].asDouble()), static_cast<float>(element["pY"].asDouble())}});
    }
    return slots;
}

}  // namespace game::widgets
