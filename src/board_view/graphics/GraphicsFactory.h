#pragma once

#include <map>

#include "animation/TarnFactory.h"
#include "animation/recorded/AnimationCacheManager.h"
#include "board_view/graphics/PoolConfigItem.h"

namespace game::board_view {

/// Builds the board's armatures. Instances of one armature that play cached meshes share the cache.
class GraphicsFactory {
public:
    /// The frame rate of animation caches: lower when memory is short. 0 megabytes means unknown.
    static float initFps(int memoryMegabytes, bool isMobileCanvas);

    GraphicsFactory(Ref<animation::TarnFactory> factory, float fps) : _factory(std::move(factory)), _fps(fps) {}

    /// Throws std::runtime_error where the graphics lack the armature or one of the animations.
    void check(const PoolConfigItem& config) const;

    /// Null if the graphics lack the armature.
    Ref<animation::BaseArmature> createArmatureByConfig(const PoolConfigItem& config);
    /// Rebinds a CachedMeshArmature to the data of another configuration.
    void bindArmatureData(const PoolConfigItem& config, animation::CachedMeshArmature& armature);

    /// A picture of the board; null where there is none.
    Ref<display::SceneryTexture> getTextureByName(std::string_view name) const;

private:
    using Cache = Ref<animation::AnimationCacheManager>;

    Cache bindOrCreateCache(const PoolConfigItem& config);
    void shareFrames(const PoolConfigItem& config, animation::FastArmature& armature);

    Ref<animation::TarnFactory> _factory;
    float _fps;
    std::map<std::string, Cache, std::less<>> _meshCaches;   // by armature
    std::map<std::string, Cache, std::less<>> _frameCaches;  // by id
};

}  // namespace game::board_view
