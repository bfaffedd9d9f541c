#pragma once

#include <string_view>
#include <vector>

#include "assets/libraries/AssetsLibraryOnFly.h"
#include "assets/libraries/IAssetsLibrarySubscriber.h"

namespace game::assets {

/// The libraries loaded on demand, with their subscribers. Used through AssetManager.
class AssetManagerOnFlyWrapper {
public:
    AssetManagerOnFlyWrapper() = delete;

    /// The loaded library, if any; otherwise its placeholder, which is created for the first subscriber.
    static Ref<AssetsLibrary> getByName(std::string_view name, const Ref<IAssetsLibrarySubscriber>& subscriber,
                                        std::string_view libraryUrl, const Ref<AssetsLibrary>& loaded);
    static void unsubscribeLibrary(std::string_view name, const IAssetsLibrarySubscriber* subscriber);
    static std::vector<Ref<IAssetsLibrarySubscriber>> subscribersOf(std::string_view name);

    static void reset();
    static void debugTraceStatus(std::string_view logTitle);
};

}  // namespace game::assets
