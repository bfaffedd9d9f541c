#pragma once

#include <string>
#include <string_view>

#include "assets/libraries/AssetsLibrary.h"
#include "assets/libraries/IAssetWrapper.h"
#include "assets/libraries/IAssetsLibrarySubscriber.h"
#include "platform/base/Hold.h"
#include "platform/base/Value.h"

namespace game::assets {

/// Everything that is loaded, by name. Decoders fill it. What is asked for and isn't there is null.
///
/// Who needs something for a while locks its name; the last one to unlock it gives it back.
class AssetManager {
public:
    AssetManager() = delete;

    // Libraries, sorted for use.

    /// Takes the place of one that has the name. It may not be ready yet.
    static Ref<AssetsLibrary> addAssetsFromAsset(const std::string& name, const Ref<IAssetWrapper>& asset);
    /// For a subscriber, a library that isn't there is loaded: from this address, or from the one that is known for the
    /// name. The library is of use once it isReallyReady(), and the subscriber hears of that.
    static Ref<AssetsLibrary> getByName(std::string_view name,
                                        const Ref<IAssetsLibrarySubscriber>& subscriber = nullptr,
                                        std::string_view libraryUrl = {});
    /// Without a name, from all libraries. One that was loaded for its subscribers goes with the last of them.
    static void unsubscribeLibrary(std::string_view name, const IAssetsLibrarySubscriber* subscriber);
    static void removeAssetLibrary(std::string_view name);
    /// For a library that ends: takes it off the list, unless another has taken its place.
    static void removeLibrary(const AssetsLibrary& library);
    static bool isAllReady();

    // Archives, as they are.

    static void addAssets(const std::string& name, const Ref<IAssetWrapper>& asset);
    static Ref<IAssetWrapper> getAssetByName(std::string_view name);

    // Single things.

    /// Throws std::logic_error when there is one of this name.
    static void addTexture(const std::string& name, const Ref<display::SceneryTexture>& texture);
    static Ref<display::SceneryTexture> getTexture(std::string_view name);
    static void removeTexture(std::string_view name);

    static void addSound(const std::string& name, const Ref<services::SoundExt>& sound);
    static Ref<services::SoundExt> getSound(std::string_view name);
    /// It isn't disposed.
    static void removeSound(std::string_view name);

    /// Texts, and what they say when they are JSON.
    static void addObject(const std::string& name, Value object);
    static Value getObject(std::string_view name);

    // Locks.

    /// Locks the name until the Hold ends.
    static Hold hold(const std::string& name);
    static void lockAsset(const std::string& name);
    /// Whether that was the last lock, or there was none. Then what has the name is gone: an archive, or else a
    /// library, or else a texture.
    static bool unlockAsset(std::string_view name);
    static bool hasLocks(std::string_view name);

    /// Ends everything. For a restart.
    static void reset();
    static void debugTraceStatus();
};

}  // namespace game::assets
