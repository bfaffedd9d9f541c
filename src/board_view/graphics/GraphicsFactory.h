#pragma once

#include <map>

#include "animation/TarnFactory.h"
#include "animation/recorded/AnimationCacheManager.h"
#include "board_view/graphics/PoolConfigItem.h"

namespace game::board_view {

/// Builds the figures of the board. Those that show the same armature as recorded meshes share the recordings.
class GraphicsFactory {
public:
    /// Frames a second of the recordings: fewer where memory is short. 0 megabytes stand for unknown.
    static float initFps(int memoryMegabytes, bool isMobileCanvas);

    GraphicsFactory(Ref<animation::TarnFactory> factory, float fps) : _factory(std::move(factory)), _fps(fps) {}

    /// Throws std::runtime_error where the graphics lack the armature or one of the animations.
    void check(const PoolConfigItem& config) const;

    /// Null where the graphics lack it.
    Ref<animation::BaseArmature> createArmatureByConfig(const PoolConfigItem& config);
    /// Turns a figure that shows recorded meshes into any other of its kind.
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
