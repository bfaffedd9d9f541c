/*
 * Queues the files of the map and the levels, with a decoder to suit each. The decoders are made
 * in initialise(), so nothing that needs them may be queued earlier. Sounds raise a flag when the
 * queue is done and lower it on unloading; archives of levels pass through keepLevels() on their
 * way to the AssetManager. These loads wait for the caller to start the loader, but the board's
 * graphics have a loader of their own, which starts at once.
 */
#include "assets/CoreLoader.h"

#include <fmt/format.h>

#include "assets/ResourcesConfig.h"
#include "assets/decoders/JsonResourceDecoder.h"
#include "assets/decoders/NativeTextureDecoder.h"
#include "assets/decoders/StringResourceDecoder.h"
#include "assets/libraries/AssetManager.h"
#include "platform/base/Log.h"
#include "platform/util/Cc.h"
#include "services/sound/Sounds.h"

namespace game::assets {

namespace {

constexpr const char* COMMON_SOUNDS = "common_data_sounds.zip";
constexpr const char* FIELD_GFX = "GFX";

}  // namespace

const ClassInfo& CoreLoader::info() {
    // The dispatcher is injected before initialise() runs, which dereferences it.
    static const ClassInfo info = ClassInfo::of<CoreLoader, CoreLoaderBase>("assets.CoreLoader")
                                      .inject(&CoreLoader::_eventDispatcher)
                                      .postConstruct(&CoreLoader::initialise);
    return info;
}

void CoreLoader::construct() {
    CoreLoaderBase::construct();
    // Without variants the postfix is simply left out, so mobile asks for
    // "sceneryLibs/common.zip".
    const bool hasVariants = !ResourcesConfig::getInstance().isMobile();
    addLibraryUrl("common", {"sceneryLibs/common{postfix}.zip", hasVariants});
    addLibraryUrl(FIELD_GFX, {"libs/Gfx{postfix}.zip", hasVariants});
}

void CoreLoader::initialise() {
    // Stays empty except on mobile, so elsewhere the decoder gets no sounds to warm up.
    SoundDecoder::SoundsByArchive warmUpList;
    if (ResourcesConfig::getInstance().isMobile()) {
        warmUpList = {{COMMON_SOUNDS, services::Sounds::COMMON_MOST_USED},
                      {FIELD_SOUNDS, services::Sounds::FIELD_MOST_USED}};
    }
    createDecoders(*_eventDispatcher, std::move(warmUpList));
    _levelsDecoder = make<ArchiveDecoder>(ArchiveDecoder::Reader(this, &CoreLoader::keepLevels));
    _jsonDecoder = make<JsonResourceDecoder>();
    _textureDecoder = make<NativeTextureDecoder>();
}

void CoreLoader::loadCommonData() {
    CoreLoaderBase::loadCommonData();
    load("common", graphicsFactoryDecoder());
    loadSounds(COMMON_SOUNDS);
}

// The map.

void CoreLoader::loadMapSound() {
    loadSounds(MAP_SOUNDS);
    setWhenLoaded(_mapSoundReady);
}

void CoreLoader::unloadMapSound() {
    _mapSoundReady = false;
    _soundDecoder->clearSoundLib(MAP_SOUNDS);
}

bool CoreLoader::needLoadLocationLevels(const std::string& path) {
    // The path doubles as the asset's name, since keepLevels() stores the archive under the id it
    // was queued with.
    return !AssetManager::getAssetByName(path);
}

bool CoreLoader::loadLocationLevels(const std::string& path) {
    if (!needLoadLocationLevels(path)) {
        return false;
    }
    loader()->addLib(path, path, _levelsDecoder, SourceFlag::NetworkCheckVersion);
    return true;
}

/// An archive without a packed copy stays: most of its levels can be played.
void CoreLoader::keepLevels(const Ref<IAssetWrapper>& archive, const std::string& libId) {
    if (ResourcesConfig::getInstance().embedResources.hasLib(libId)) {
        // If this throws, the archive isn't stored. That is done only where a packed copy can step
        // in.
        checkLevels(*archive);
    }
    AssetManager::addAssets(libId, archive);
}

void CoreLoader::loadMapDetails(const LocationPartData& part) {
    const Ref<IResourceDecoder> graphics = graphicsFactoryDecoder();
    // Each type other than "zip" is read as JSON.
    loader()->addLib(part.path, part.id, part.type == "zip" ? graphics : _jsonDecoder);
}

// Levels.

void CoreLoader::loadFieldSound() {
    loadSounds(FIELD_SOUNDS);
    setWhenLoaded(_levelSoundReady);
}

void CoreLoader::unloadFieldSound() {
    _levelSoundReady = false;
    _soundDecoder->clearSoundLib(FIELD_SOUNDS);
}

Ref<CoreResourceLoader> CoreLoader::loadFieldGfxCore() {
    constexpr const char* LOADER = "FIELD_GFX_CORE_LOADER";
    // A loader of this name may remain from an earlier call and is then used again.
    Ref<CoreResourceLoader> loader = CoreResourceLoader::getLoader(LOADER);
    if (!loader) {
        loader = make<CoreResourceLoader>(LOADER);
    }
    Cc::logch("GFX", fmt::format("---- CoreLoader::addLib => {} -- START load.", FIELD_GFX));
    loader->addLib(getLibraryUrl(FIELD_GFX), FIELD_GFX, make<GraphicsFactoryDecoder>());
    for (const char* particles : {"misc/particles/particle_horizontal.pex", "misc/particles/particle_vertical.pex"}) {
        loader->addLib(particles, particles, make<StringResourceDecoder>());
    }
    loader->start();
    return loader;
}

void CoreLoader::loadFieldBackground(int index) {
    // The id has no extension: index 3 is loaded from "misc/level_backgrounds/back_3.jpg" and
    // known as "misc/level_backgrounds/back_3".
    const std::string id = fmt::format("misc/level_backgrounds/back_{}", index);
    loader()->addLib(id + ".jpg", id, _textureDecoder);
}

void CoreLoader::loadBossAnimations(std::span<const std::string> names) {
    for (const std::string& name : names) {
        if (!AssetManager::getByName(name)) {
            // The name serves as the id, which is what the check above looks for.
            loader()->addLib("sceneryLibs/bossFight/" + name, name, graphicsFactoryDecoder());
        }
    }
}

}  // namespace game::assets
