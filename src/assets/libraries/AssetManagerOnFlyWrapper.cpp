/*
 * Keeps one entry per library name: a placeholder and the subscribers who want it. getByName()
 * makes the entry and starts the load, subscribersOf() tells the placeholder whom to notify, and
 * unsubscribeLibrary() drops the entry and disposes the placeholder when nobody is left. Entries
 * leave the map before their placeholders are disposed, so a call that comes back meanwhile
 * doesn't find a dying one.
 */
#include "assets/libraries/AssetManagerOnFlyWrapper.h"

#include <fmt/format.h>

#include <algorithm>

#include "assets/libraries/AssetsLibraryOnFly.h"
#include "platform/util/Cc.h"

namespace game::assets {

void AssetManagerOnFlyWrapper::OnFly::add(const Ref<IAssetsLibrarySubscriber>& subscriber) {
    // Expired entries go first: a new subscriber may sit at the address of a destroyed one, and
    // would otherwise be taken for it and not be added.
    remove(nullptr);
    if (std::ranges::find(subscribers, subscriber.get(), &Subscriber::identity) == subscribers.end()) {
        subscribers.push_back({subscriber.get(), subscriber});
    }
}

bool AssetManagerOnFlyWrapper::OnFly::remove(const IAssetsLibrarySubscriber* subscriber) {
    return std::erase_if(subscribers, [&](const Subscriber& each) {
               return each.identity == subscriber || each.subscriber.expired();
           }) > 0;
}

Ref<AssetsLibrary> AssetManagerOnFlyWrapper::getByName(std::string_view name,
                                                       const Ref<IAssetsLibrarySubscriber>& subscriber,
                                                       std::string_view libraryUrl, const Ref<AssetsLibrary>& loaded) {
    // A library that was loaded by other means gets no entry, so its subscriber isn't recorded and
    // unsubscribing here won't dispose it.
    if (loaded && !_libraries.contains(name)) {
        return loaded;
    }
    OnFly& onFly = _libraries[std::string(name)];
    const bool isNew = !onFly.library;
    if (isNew) {
        onFly.library = make<AssetsLibraryOnFly>(std::string(name));
    }
    onFly.add(subscriber);
    const Ref<AssetsLibraryOnFly> library = onFly.library;
    // The placeholder still holds a ready library that is no longer registered, for instance
    // because its last lock ended, so it must load again.
    const bool wasGivenBack = !loaded && library->isReallyReady();
    if (isNew || wasGivenBack) {
        library->load(libraryUrl);
    }
    return loaded ? loaded : library;
}

void AssetManagerOnFlyWrapper::unsubscribeLibrary(std::string_view name, const IAssetsLibrarySubscriber* subscriber) {
    std::vector<Ref<AssetsLibraryOnFly>> unused;
    for (auto& [libraryName, onFly] : _libraries) {
        const bool isMeant = name.empty() || name == libraryName;
        // An entry counts only if this call removed something from it, expired subscribers
        // included. Unused ones are collected first, because erasing them here would break the
        // loop.
        if (isMeant && onFly.remove(subscriber) && onFly.subscribers.empty()) {
            unused.push_back(onFly.library);
        }
    }
    for (const Ref<AssetsLibraryOnFly>& library : unused) {
        _libraries.erase(library->name());
        library->dispose();
    }
}

std::vector<Ref<IAssetsLibrarySubscriber>> AssetManagerOnFlyWrapper::subscribersOf(std::string_view name) const {
    std::vector<Ref<IAssetsLibrarySubscriber>> alive;
    const auto known = _libraries.find(name);
    if (known != _libraries.end()) {
        for (const Subscriber& each : known->second.subscribers) {
            // The strong references keep the subscribers alive while the caller goes through them.
            if (Ref<IAssetsLibrarySubscriber> subscriber = each.subscriber.lock()) {
                alive.push_back(std::move(subscriber));
            }
        }
    }
    return alive;
}

void AssetManagerOnFlyWrapper::dispose() {
    for (const auto& [name, onFly] : std::exchange(_libraries, {})) {
        onFly.library->dispose();
    }
}

void AssetManagerOnFlyWrapper::debugTraceStatus(std::string_view logTitle) const {
    Cc::log(fmt::format("-------------------- ASSETS ON FLY :: [ {} ] --------------------", logTitle));
    for (const auto& [name, onFly] : _libraries) {
        Cc::log("");
        Cc::log(fmt::format("  <{}>  |  ready={}", name, onFly.library->isReallyReady()));
        int number = 0;
        for (const Ref<IAssetsLibrarySubscriber>& subscriber : subscribersOf(name)) {
            const IAssetsLibrarySubscriber& one = *subscriber;
            Cc::log(fmt::format("     subscriber {}. <{}>", ++number, shortClassName(typeid(one))));
        }
    }
    Cc::log(std::string(83, '-'));
}

}  // namespace game::assets
