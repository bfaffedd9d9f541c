/*
 * Builds armatures from pool configurations and keeps the recordings that they share. Without
 * useCache an armature plays its own animation data; sprite armatures with useCache share frames
 * by id, and meshes with useCache share recorded meshes by armature name. bindArmatureData()
 * connects a mesh to its recording, both when it is new and when the pool reuses it for another
 * id. Recordings are made on first need and stay in the maps.
 */
#include "board_view/graphics/GraphicsFactory.h"

#include <fmt/format.h>

#include <stdexcept>

namespace game::board_view {

using animation::FastArmature;

float GraphicsFactory::initFps(int memoryMegabytes, bool isMobileCanvas) {
    // An unknown size of 0 skips this branch, so only the canvas decides. 512 megabytes give 30,
    // while 513 give 45 on a mobile canvas and 60 elsewhere.
    if (memoryMegabytes > 0 && memoryMegabytes <= 512) {
        return 30;
    }
    return isMobileCanvas ? 45 : 60;
}

void GraphicsFactory::check(const PoolConfigItem& config) const {
    const animation::ArmatureData* const data = _factory->getArmatureData(config.armature);
    if (!data || !_factory->getFirstTextureAtlas()) {
        throw std::runtime_error(fmt::format("The graphics have no armature {} for {}", config.armature, config.id));
    }
    // With an empty list, which stands for all animations, only the armature itself is checked.
    for (const std::string& name : config.animations) {
        if (!data->animations.has(name)) {
            throw std::runtime_error(fmt::format("The graphics have no animation {} for {}", name, config.id));
        }
    }
}

Ref<animation::BaseArmature> GraphicsFactory::createArmatureByConfig(const PoolConfigItem& config) {
    if (config.isCachedMesh()) {
        const Ref<animation::CachedMeshArmature> armature = _factory->buildCachedMeshArmature(config.armature);
        if (armature) {
            bindArmatureData(config, *armature);
        }
        return armature;
    }
    const Ref<FastArmature> armature = _factory->buildFastArmature(
        config.armature,
        {.displayType = config.isMesh ? FastArmature::DisplayType::Mesh : FastArmature::DisplayType::Sprite,
         .animations = config.animations});
    // Cached meshes have returned above, so useCache here means an armature made of sprites.
    if (armature && config.useCache) {
        shareFrames(config, *armature);
    }
    return armature;
}

/// The first armature of an id records its frames, which all later ones share.
void GraphicsFactory::shareFrames(const PoolConfigItem& config, FastArmature& armature) {
    // The lookup adds an empty entry for a new id, and the else branch fills it through the same
    // reference. The key is the id and not the armature, because the recording covers the
    // animations of this configuration.
    if (Cache& cache = _frameCaches[config.id]) {
        cache->bindCacheUserArmature(armature);
    } else {
        cache = armature.enableAnimationCache(_fps, config.animations);
    }
}

void GraphicsFactory::bindArmatureData(const PoolConfigItem& config, animation::CachedMeshArmature& armature) {
    if (const Cache cache = bindOrCreateCache(config)) {
        // The data is replaced before the cache is bound, since a reused armature may still have
        // the data of another id.
        armature.setArmatureData(cache->armatureData());
        cache->bindCacheUserArmature(armature);
    }
}

/// The recorded meshes of an armature. Records the animations that are still missing.
GraphicsFactory::Cache GraphicsFactory::bindOrCreateCache(const PoolConfigItem& config) {
    // Several ids can name the same armature with different animations. If the first lists A and B
    // and the next B and C, the second call records only C and adds it to the same cache.
    Cache& cache = _meshCaches[config.armature];
    std::vector<std::string> missing;
    const auto want = [&](const std::string& name) {
        if (!cache || !cache->getAnimationCache(name)) {
            missing.push_back(name);
        }
    };
    std::ranges::for_each(config.animations, want);
    // An empty list asks for every animation that the armature has. Otherwise this pointer is null
    // and the loop is skipped.
    if (const auto* const whole = config.animations.empty() ? _factory->getArmatureData(config.armature) : nullptr) {
        for (const auto& [name, animation] : whole->animations) {
            want(name);
        }
    }
    // This is the usual way out once everything is recorded. The result is null if there was
    // neither a cache nor an animation to record, and bindArmatureData() then leaves the armature
    // as it is.
    if (missing.empty()) {
        return cache;
    }
    const Ref<FastArmature> generator = _factory->buildFastArmature(
        config.armature, {.displayType = FastArmature::DisplayType::MeshGenerator, .animations = missing});
    if (!generator) {
        return nullptr;
    }
    if (!cache) {
        cache = make<animation::AnimationCacheManager>(generator->armatureData(), _fps);
    }
    for (const std::string& name : missing) {
        cache->generateAnimationCache(*generator, name);
    }
    // The generator serves only to record, and the cache is what later armatures use.
    generator->dispose();
    return cache;
}

Ref<display::SceneryTexture> GraphicsFactory::getTextureByName(std::string_view name) const {
    const Ref<display::TextureAtlas> atlas = _factory->getFirstTextureAtlas();
    return atlas ? atlas->getTexture(name) : nullptr;
}

}  // namespace game::board_view
