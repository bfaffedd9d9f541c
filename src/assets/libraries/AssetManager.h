#pragma once

#include <map>
#include <string>
#include <string_view>

#include "assets/libraries/AssetManagerOnFlyWrapper.h"
#include "assets/libraries/AssetsLibrary.h"
#include "assets/libraries/IAssetWrapper.h"
#include "assets/libraries/IAssetsLibrarySubscriber.h"
#include "platform/base/Hold.h"
#include "platform/base/Value.h"
#include "platform/context/AppContext.h"

namespace game::assets {

/// All loaded assets, by name. Decoders fill it. Lookups of missing assets return null.
///
/// Code that needs an asset for a while locks its name; the last unlock frees the asset.
///
/// The assets belong to the application's context. Objects that end later may still give theirs back.
class AssetManager : public Object {
public:
    /// Disposes all assets.
    void dispose() override;

    // Libraries, with their content indexed for use.

    /// Replaces any library of the same name. The result may not be ready yet.
    static Ref<AssetsLibrary> addAssetsFromAsset(const std::string& name, const Ref<IAssetWrapper>& asset);
    /// With a subscriber, a missing library is loaded from this URL, or from the one known for its name. The library is
    /// usable once isReallyReady(), and the subscriber is notified then.
    static Ref<AssetsLibrary> getByName(std::string_view name,
                                        const Ref<IAssetsLibrarySubscriber>& subscriber = nullptr,
                                        std::string_view libraryUrl = {});
    /// An empty name unsubscribes from all libraries. A library loaded for its subscribers is disposed when the last
    /// one leaves.
    static void unsubscribeLibrary(std::string_view name, const IAssetsLibrarySubscriber* subscriber);
    static void removeAssetLibrary(std::string_view name);
    /// Called by a library being disposed: unregisters it, unless another has replaced it.
    static void removeLibrary(const AssetsLibrary& library);
    static bool isAllReady();
    /// The libraries that were loaded for subscribers.
    static AssetManagerOnFlyWrapper& onFly() { return tables().onFly; }

    // Raw archives.

    static void addAssets(const std::string& name, const Ref<IAssetWrapper>& asset);
    static Ref<IAssetWrapper> getAssetByName(std::string_view name);

    // Individual assets.

    /// Throws std::logic_error if a texture of this name exists.
    static void addTexture(const std::string& name, const Ref<display::SceneryTexture>& texture);
    static Ref<display::SceneryTexture> getTexture(std::string_view name);
    static void removeTexture(std::string_view name);

    static void addSound(const std::string& name, const Ref<services::SoundExt>& sound);
    static Ref<services::SoundExt> getSound(std::string_view name);
    /// Doesn't dispose the sound.
    static void removeSound(std::string_view name);

    /// Texts and parsed JSON.
    static void addObject(const std::string& name, const Value& object);
    static Value getObject(std::string_view name);

    // Locks.

    /// Locks the name until the Hold ends.
    static Hold hold(const std::string& name);
    static void lockAsset(const std::string& name);
    /// Returns whether no lock remains. In that case the asset of this name is freed: an archive, or else a library, or
    /// else a texture.
    static bool unlockAsset(std::string_view name);
    static bool hasLocks(std::string_view name);

    static void debugTraceStatus();

private:
    template <class T>
    using ByName = std::map<std::string, T, std::less<>>;

    struct Tables {
        ByName<Ref<AssetsLibrary>> libraries;
        AssetManagerOnFlyWrapper onFly;
        ByName<Ref<IAssetWrapper>> assets;
        ByName<Ref<display::SceneryTexture>> textures;
        ByName<Ref<services::SoundExt>> sounds;
        ByName<Value> objects;
        ByName<int> locks;
    };

    static Tables& tables() { return context::AppContext::getOrAdd<AssetManager>()._tables; }
    /// False also after the context's end, when late objects still give back what they had.
    static bool hasTables() { return context::AppContext::find<AssetManager>() != nullptr; }

    Tables _tables;
};

}  // namespace game::assets
