/*
 * Stands in for a library while it loads, so that callers can hold it and request clips early.
 * load() passes a new decoder to the shared loader; when the decoder completes, the real library
 * is fetched from AssetManager by name, the waiting clips get its factory and the subscribers are
 * notified. From then on lookups go to the real library. load() may run again on the same
 * placeholder, which then waits anew.
 */
#include "assets/libraries/AssetsLibraryOnFly.h"

#include <fmt/format.h>

#include "assets/CoreLoaderBase.h"
#include "assets/CoreResourceLoader.h"
#include "assets/ResourcesConfig.h"
#include "assets/libraries/AssetManager.h"
#include "platform/base/Log.h"
#include "platform/util/Cc.h"

namespace game::assets {

namespace {

constexpr std::string_view ON_FLY_CHANNEL = "AssetsOnFly";
constexpr const char* LOADER = "AssetsLibraryOnFly";

/// The one loader that all these libraries share.
Ref<CoreResourceLoader> loader() {
    Ref<CoreResourceLoader> loader = CoreResourceLoader::getLoader(LOADER);
    if (!loader) {
        loader = make<CoreResourceLoader>(LOADER);
        loader->start();
    }
    return loader;
}

/// The address of a library; that of the variant for this device's texture format, if the server has one.
std::string addressFor(const std::string& name) {
    constexpr std::string_view END = ".zip";
    const CoreLoaderBase* core = CoreLoaderBase::getInstance();
    // Without a core loader the name itself serves as the address.
    const std::string known = core ? core->getLibraryUrl(name) : name;
    if (!known.ends_with(END)) {
        return known;
    }
    // "hero.zip" has 8 characters; without the last 4 it is "hero", and the variant's pattern
    // becomes "hero{postfix}.zip".
    const std::string pathWithoutEnd = known.substr(0, known.size() - END.size());
    const std::string variant = CoreLoadLibrary{pathWithoutEnd + "{postfix}.zip", true}.url();
    return ResourcesConfig::getInstance().versionsFactory.hasStaticFile(variant) ? variant : known;
}

}  // namespace

void AssetsLibraryOnFly::load(std::string_view libraryUrl) {
    const std::string url = libraryUrl.empty() ? addressFor(name()) : std::string(libraryUrl);
    Cc::logch(ON_FLY_CHANNEL, fmt::format("load : name = {}, url = {}", name(), url));
    // Makes isReallyReady() false until the new library arrives, which matters when this is a
    // reload.
    _realLibrary = nullptr;
    _decoder = make<GraphicsFactoryDecoder>();
    _decoder->addEventListener(events::Event::COMPLETE, {this, &AssetsLibraryOnFly::onDecoderAllCompelte});
    loader()->addLib(url, name(), _decoder);
}

void AssetsLibraryOnFly::onDecoderAllCompelte(events::Event&) {
    // Without a subscriber this only looks the library up. If none is registered, the listener
    // stays and nobody is notified.
    _realLibrary = AssetManager::getByName(name());
    if (!_realLibrary) {
        return;
    }
    Cc::logch(ON_FLY_CHANNEL, "decoderAllCompelte : " + name());
    loader()->removeLib(name());
    _decoder->removeEventListener(events::Event::COMPLETE, {this, &AssetsLibraryOnFly::onDecoderAllCompelte});
    // Clips come before subscribers, so that a notified view finds the clips it got earlier
    // already initialized. The factory they receive is null if the library has no armatures.
    recreateDummySkeletalClips();
    notifyAllSubscribers();
}

void AssetsLibraryOnFly::recreateDummySkeletalClips() {
    for (const auto& clip : std::exchange(_dummySkeletalClips, {})) {
        clip->realInitialize(_realLibrary->getFactory());
    }
}

void AssetsLibraryOnFly::notifyAllSubscribers() {
    // The list is a copy, so a subscriber may unsubscribe while being notified. Each one receives
    // this placeholder, not the real library.
    for (const auto& subscriber : AssetManager::onFly().subscribersOf(name())) {
        log::contained(name(), [&] { subscriber->onAssetLibraryReady(refTo(this)); });
    }
}

void AssetsLibraryOnFly::dispose() {
    for (const auto& clip : std::exchange(_dummySkeletalClips, {})) {
        clip->dispose();
    }
    _realLibrary = nullptr;
    if (_decoder) {
        _decoder->removeEventListener(events::Event::COMPLETE, {this, &AssetsLibraryOnFly::onDecoderAllCompelte});
    }
    // Asks for the existing loader instead of calling loader(), which would create and start one
    // just for this removal.
    if (const Ref<CoreResourceLoader> loader = CoreResourceLoader::getLoader(LOADER)) {
        loader->removeLib(name());
    }
    // A locked library stays registered; its last unlock frees it.
    if (!AssetManager::hasLocks(name())) {
        AssetManager::removeAssetLibrary(name());
    }
}

Ref<display::SceneryTexture> AssetsLibraryOnFly::getTexture(std::string_view fileName) const {
    return _realLibrary ? _realLibrary->getTexture(fileName) : nullptr;
}

Ref<display::SceneryTexture> AssetsLibraryOnFly::getSkeletalTexture(std::string_view fileName) const {
    return _realLibrary ? _realLibrary->getSkeletalTexture(fileName) : nullptr;
}

Ref<animation::SkeletalAnimationClip> AssetsLibraryOnFly::createSkeletalAnimationClip(
    std::string_view skeletonName, const ClassInfo& instanceClass, const animation::ClipSettings& settings) {
    if (_realLibrary) {
        return _realLibrary->createSkeletalAnimationClip(skeletonName, instanceClass, settings);
    }
    // A subclass can't be replaced by the dummy, so only the plain class gets one. The list keeps
    // the dummy until the library arrives or the placeholder is disposed.
    if (&instanceClass != &animation::SkeletalAnimationClip::info()) {
        return nullptr;
    }
    return _dummySkeletalClips.emplace_back(make<animation::SkeletalAnimationClipDummy>(skeletonName, settings));
}

}  // namespace game::assets
