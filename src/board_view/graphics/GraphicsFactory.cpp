#include "board_view/graphics/GraphicsFactory.h"

namespace game::board_view {

using animation::FastArmature;

namespace {

constexpr float RECORDED_FRAMES_PER_SECOND = 60;

}  // namespace

Ref<animation::BaseArmature> GraphicsFactory::createArmatureByConfig(const PoolConfigItem& config) {
    if (config.isCachedMesh()) {
        const Ref<animation::CachedMeshArmature> armature = _factory->buildCachedMeshArmature(config.armature);
        if (armature) {
            bindArmatureData(config, *armature);
        }
        return armature;
    }
    return _factory->buildFastArmature(
        config.armature,
        {.displayType = config.isMesh ? FastArmature::DisplayType::Mesh : FastArmature::DisplayType::Sprite,
         .animations = config.animations});
}

void GraphicsFactory::bindArmatureData(const PoolConfigItem& config, animation::CachedMeshArmature& armature) {
    if (const Cache cache = bindOrCreateCache(config)) {
        armature.setArmatureData(cache->armatureData());
        cache->bindCacheUserArmature(armature);
    }
}

/// Records what is still missing.
GraphicsFactory::Cache GraphicsFactory::bindOrCreateCache(const PoolConfigItem& config) {
    Cache& cache = _animationCaches[config.armature];
    std::vector<std::string> missing;
    std::ranges::copy_if(config.animations, std::back_inserter(missing),
                         [&](const std::string& name) { return !cache || !cache->getAnimationCache(name); });
    if (missing.empty()) {
        return cache;
    }
    const Ref<FastArmature> generator = _factory->buildFastArmature(
        config.armature, {.displayType = FastArmature::DisplayType::MeshGenerator, .animations = missing});
    if (!generator) {
        return nullptr;
    }
    if (!cache) {
        cache = make<animation::AnimationCacheManager>(generator->armatureData(), RECORDED_FRAMES_PER_SECOND);
    }
    for (const std::string& name : missing) {
        cache->generateAnimationCache(*generator, name);
    }
    generator->dispose();
    return cache;
}

Ref<display::SceneryTexture> GraphicsFactory::getTextureByName(std::string_view name) const {
    const Ref<display::TextureAtlas> atlas = _factory->getFirstTextureAtlas();
    return atlas ? atlas->getTexture(name) : nullptr;
}

}  // namespace game::board_view
