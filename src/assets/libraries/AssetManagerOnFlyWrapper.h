#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "assets/libraries/IAssetsLibrarySubscriber.h"

namespace game::assets {

class AssetsLibraryOnFly;

/// The libraries loaded on demand, with their subscribers. Used through AssetManager, which owns it.
class AssetManagerOnFlyWrapper {
public:
    /// The loaded library, if any; otherwise its placeholder, which is created for the first subscriber.
    Ref<AssetsLibrary> getByName(std::string_view name, const Ref<IAssetsLibrarySubscriber>& subscriber,
                                 std::string_view libraryUrl, const Ref<AssetsLibrary>& loaded);
    void unsubscribeLibrary(std::string_view name, const IAssetsLibrarySubscriber* subscriber);
    std::vector<Ref<IAssetsLibrarySubscriber>> subscribersOf(std::string_view name) const;

    void dispose();
    void debugTraceStatus(std::string_view logTitle) const;

private:
    /// A view that waits for a library. It is held weakly, because views may be destroyed without unsubscribing.
    struct Subscriber {
        const IAssetsLibrarySubscriber* identity;
        Weak<IAssetsLibrarySubscriber> subscriber;
    };

    struct OnFly {
        Ref<AssetsLibraryOnFly> library = {};
        std::vector<Subscriber> subscribers = {};

        void add(const Ref<IAssetsLibrarySubscriber>& subscriber);
        bool remove(const IAssetsLibrarySubscriber* subscriber);
    };

    std::map<std::string, OnFly, std::less<>> _libraries;
};

}  // namespace game::assets
