#pragma once

#include <map>

#include "animation/TarnFactory.h"
#include "animation/recorded/AnimationCacheManager.h"
#include "board_view/graphics/PoolConfigItem.h"

namespace game::board_view {

/// Builds the figures of the board. Those that show the same armature as recorded meshes share the recordings.
class GraphicsFactory {
public:
    explicit GraphicsFactory(Ref<animation::TarnFactory> factory) : _factory(std::move(factory)) {}

    /// Null where the graphics lack it.
    Ref<animation::BaseArmature> createArmatureByConfig(const PoolConfigItem& config);
    /// Turns a figure that shows recorded meshes into any other of its kind.
    void bindArmatureData(const PoolConfigItem& config, animation::CachedMeshArmature& armature);

    /// A picture of the board; null where there is none.
    Ref<display::SceneryTexture> getTextureByName(std::string_view name) const;

private:
    using Cache = Ref<animation::AnimationCacheManager>;

    Cache bindOrCreateCache(const PoolConfigItem& config);

    Ref<animation::TarnFactory> _factory;
    std::map<std::string, Cache, std::less<>> _animationCaches;  // by armature
};

}  // namespace game::board_view
