/*
 * Keeps the game's shared assets in tables by name: libraries, archives, textures, sounds and
 * objects, beside a count of locks for each locked name. Decoders fill the tables, and lookups
 * copy an entry out, so a name that is unknown gives an empty result and no error. Locks decide
 * when things are freed: the unlock that ends the last lock disposes of the archive, library or
 * texture of that name. Removing, unlocking and unsubscribing do nothing while there are no
 * tables.
 */
#include "assets/libraries/AssetManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "platform/util/Cc.h"

namespace game::assets {

namespace {

constexpr std::string_view MANAGER_CHANNEL = "AssetManager";

// Gives a default value for an unknown name: a null reference, a null Value or, for locks, 0.
// Unlike operator[], it adds no entry.
template <class Table>
typename Table::mapped_type find(const Table& table, std::string_view name) {
    const auto found = table.find(name);
    return found == table.end() ? typename Table::mapped_type() : typename Table::mapped_type(found->second);
}

/// Takes the asset off the table before disposing of it, because that may ask for another asset.
template <class Table>
bool disposeIn(Table& table, std::string_view name) {
    const auto found = table.find(name);
    if (found == table.end()) {
        return false;
    }
    const auto asset = std::move(found->second);
    table.erase(found);
    asset->dispose();
    return true;
}

template <class Table>
void disposeAllIn(Table& table) {
    // The table is emptied before the first dispose(), so an asset that removes itself or others
    // meanwhile can't disturb this loop.
    for (const auto& [name, asset] : std::exchange(table, {})) {
        asset->dispose();
    }
}

// Only logs. The caller then replaces the entry, and the former asset is not disposed here.
void warnIfUsed(bool isUsed, std::string_view operation, std::string_view name) {
    if (isUsed) {
        Cc::errorch(MANAGER_CHANNEL, fmt::format("{} error, the name {} is already used", operation, name));
    }
}

}  // namespace

// Sounds and objects get no dispose() here. The subscriptions in onFly end last, after the
// libraries.
void AssetManager::dispose() {
    disposeAllIn(_tables.textures);
    disposeAllIn(_tables.assets);
    disposeAllIn(_tables.libraries);
    _tables.onFly.dispose();
}

// Libraries.

Ref<AssetsLibrary> AssetManager::addAssetsFromAsset(const std::string& name, const Ref<IAssetWrapper>& asset) {
    warnIfUsed(tables().libraries.contains(name), "addAssetsFromZip", name);
    Cc::logch(MANAGER_CHANNEL, "addAssetsFromAsset " + name);
    const Ref<AssetsLibrary> library = make<AssetsLibrary>(name);
    tables().libraries[name] = library;  // registered before it dispatches that it is ready
    try {
        library->initializeWithAsset(asset);
    } catch (...) {
        // The exception goes on to the decoder's caller, which takes it as a sign that this copy
        // is unusable.
        library->dispose();
        throw;
    }
    return library;
}

// Without a subscriber this is a plain lookup that may give null. With one, onFly gets the request
// together with the library found, which may be null too.
Ref<AssetsLibrary> AssetManager::getByName(std::string_view name, const Ref<IAssetsLibrarySubscriber>& subscriber,
                                           std::string_view libraryUrl) {
    const Ref<AssetsLibrary> library = find(tables().libraries, name);
    return subscriber ? onFly().getByName(name, subscriber, libraryUrl, library) : library;
}

void AssetManager::unsubscribeLibrary(std::string_view name, const IAssetsLibrarySubscriber* subscriber) {
    if (hasTables()) {
        onFly().unsubscribeLibrary(name, subscriber);
    }
}

void AssetManager::removeAssetLibrary(std::string_view name) {
    if (hasTables() && disposeIn(tables().libraries, name)) {
        Cc::logch(MANAGER_CHANNEL, fmt::format("removeAsset '{}'  [OK]", name));
    }
}

// Takes a library off the table without disposing of it. Comparing the object as well as the name
// keeps a newer library that has been registered under the same name.
void AssetManager::removeLibrary(const AssetsLibrary& library) {
    if (!hasTables()) {
        return;
    }
    const auto found = tables().libraries.find(library.name());
    if (found != tables().libraries.end() && found->second.get() == &library) {
        tables().libraries.erase(found);
    }
}

// Also true when there are no libraries at all.
bool AssetManager::isAllReady() {
    return std::ranges::all_of(tables().libraries, [](const auto& entry) { return entry.second->isReady(); });
}

// Archives.

void AssetManager::addAssets(const std::string& name, const Ref<IAssetWrapper>& asset) {
    warnIfUsed(tables().assets.contains(name), "addAssets", name);
    tables().assets[name] = asset;
}

Ref<IAssetWrapper> AssetManager::getAssetByName(std::string_view name) {
    return find(tables().assets, name);
}

// Single things.

void AssetManager::addTexture(const std::string& name, const Ref<display::SceneryTexture>& texture) {
    // A texture is not replaced, unlike the other kinds: emplace() leaves the existing one in
    // place, and the caller gets an exception. Whoever adds a texture has to look for the name
    // first, as NativeTextureDecoder does.
    if (!tables().textures.emplace(name, texture).second) {
        throw std::logic_error("registration already exists for name: " + name);
    }
}

Ref<display::SceneryTexture> AssetManager::getTexture(std::string_view name) {
    return find(tables().textures, name);
}

void AssetManager::removeTexture(std::string_view name) {
    if (hasTables() && disposeIn(tables().textures, name)) {
        // The locks go with the texture, or they would count for a later asset of this name.
        tables().locks.erase(std::string(name));
    }
}

void AssetManager::addSound(const std::string& name, const Ref<services::SoundExt>& sound) {
    tables().sounds[name] = sound;
}

Ref<services::SoundExt> AssetManager::getSound(std::string_view name) {
    return find(tables().sounds, name);
}

// Drops the table's reference only. Disposing of the sound is left to the caller, so SoundDecoder
// fetches it before the removal.
void AssetManager::removeSound(std::string_view name) {
    if (hasTables()) {
        tables().sounds.erase(std::string(name));
    }
}

void AssetManager::addObject(const std::string& name, const Value& object) {
    tables().objects[name] = object;
}

Value AssetManager::getObject(std::string_view name) {
    return find(tables().objects, name);
}

// Locks.

Hold AssetManager::hold(const std::string& name) {
    lockAsset(name);
    // The name is captured by value, because the unlocking may happen long after the caller's
    // string is gone.
    return Hold([name] { unlockAsset(name); });
}

// A name can be locked before anything is registered under it, as the count starts at 0 in a table
// of its own.
void AssetManager::lockAsset(const std::string& name) {
    const int count = ++tables().locks[name];
    Cc::logch(MANAGER_CHANNEL, fmt::format("lockAsset '{}'  [OK],  n => {}", name, count));
}

// False means that other locks still keep the asset; true means that none is left, even if there
// was nothing to free. After two locks, the first call leaves 1 and returns false, and the second
// reaches 0 and frees the asset.
bool AssetManager::unlockAsset(std::string_view name) {
    if (!hasTables()) {
        return true;
    }
    const auto lock = tables().locks.find(name);
    if (lock == tables().locks.end()) {
        // Unlocking a name without a lock is logged but still goes on to free the asset below.
        Cc::logch(MANAGER_CHANNEL, fmt::format("unlockAsset '{}' does not exist!", name));
    } else {
        const int count = --lock->second;
        Cc::logch(MANAGER_CHANNEL, fmt::format("unlockAsset '{}'  [OK],  n => {}", name, count));
        if (count > 0) {
            return false;
        }
        tables().locks.erase(lock);
    }
    // Only one kind is freed per call: the archive of this name, else the library, else the
    // texture. Sounds and objects are left alone.
    if (disposeIn(tables().assets, name)) {
        return true;
    }
    if (tables().libraries.contains(name)) {
        removeAssetLibrary(name);
    } else if (disposeIn(tables().textures, name)) {
        Cc::logch(MANAGER_CHANNEL, fmt::format("unlockAsset '{}'  remove textures [OK]", name));
    }
    return true;
}

bool AssetManager::hasLocks(std::string_view name) {
    return hasTables() && find(tables().locks, name) > 0;
}

// Writes the tables to the log. Archives from addAssets() have no list of their own and show up
// only through their locks at the end, where locks on names without an asset appear as well.
void AssetManager::debugTraceStatus() {
    const auto list = [](std::string_view kind, const auto& table) {
        Cc::log("");
        for (const auto& [name, asset] : table) {
            // Prints 0 for an asset without a lock, and leaves the lock table unchanged.
            Cc::log(fmt::format("  {} '{}'  | locked={}", kind, name, find(tables().locks, name)));
        }
    };
    Cc::log("-------------------- ASSETS :: debugTraceStatus --------------------");
    for (const auto& [name, library] : tables().libraries) {
        Cc::log("");
        Cc::log(fmt::format("  <{}>  |  ready={}  |  locks={}", name, library->isReady(), find(tables().locks, name)));
        int number = 0;
        for (const std::string& file : library->getFileNames()) {
            Cc::log(fmt::format("     file {}. <{}>", ++number, file));
        }
    }
    list("texture", tables().textures);
    list("sound  ", tables().sounds);
    list("object ", tables().objects);
    Cc::log("");
    for (const auto& [name, count] : tables().locks) {
        Cc::log(fmt::format("  LOCK <{}>  = {}", name, count));
    }
    Cc::log(std::string(83, '-'));
}

}  // namespace game::assets
