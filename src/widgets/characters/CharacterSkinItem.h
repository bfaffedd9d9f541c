#pragma once

#include <string>
#include <vector>

#include "assets/libraries/IAssetsLibrarySubscriber.h"
#include "display/textures/SceneryTexture.h"
#include "platform/base/Delegate.h"
#include "platform/base/Hold.h"
#include "platform/base/Value.h"
#include "platform/geom/Point.h"

namespace game::widgets {

/// What a piece of clothing puts into one slot of an armature.
struct CharacterSkinSlotItem {
    std::string name;
    /// Null hides the slot.
    Ref<display::SceneryTexture> texture;
    /// The way from the bone to the picture's centre.
    Point offset;
};

/// One piece of clothing. It keeps its library loaded from load() until unload().
class CharacterSkinItem : public Object, public assets::IAssetsLibrarySubscriber {
public:
    /// `elements` is a list of {"slot", "tex", "pX", "pY"}.
    CharacterSkinItem(std::string libUrl, const Value& elements) : _libUrl(std::move(libUrl)), _elements(elements) {}

    /// Calls back at once if the library is loaded already, or the piece has none.
    void load(Delegate<void()> onReady);
    void unload();
    bool ready() const { return _isReady; }
    /// Throws std::runtime_error while the library isn't loaded.
    std::vector<CharacterSkinSlotItem> getSlotsConfig() const;

    void onAssetLibraryReady(const Ref<assets::AssetsLibrary>& /*library*/) override { becomeReady(); }

private:
    void becomeReady();

    std::string _libUrl;
    Value _elements;
    Delegate<void()> _onReady;
    Hold _lock;
    bool _isReady = false;
};

}  // namespace game::widgets
