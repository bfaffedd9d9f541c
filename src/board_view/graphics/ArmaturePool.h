#pragma once

#include <unordered_map>

#include "board_view/graphics/GraphicsFactory.h"

namespace game::board_view {

/// Figures that wait to be shown. They are costly to make, so none is ever thrown away. ArmaturePoolObject takes them.
class ArmaturePool : public Object {
public:
    ArmaturePool(Ref<GraphicsFactory> graphics, PoolConfig poolsDescription)
        : _graphics(std::move(graphics)), _poolsDescription(std::move(poolsDescription)) {}

    bool exists(std::string_view id) const { return _poolsDescription.has(id); }
    /// Throws std::invalid_argument for an unknown id, and where the graphics lack its figure.
    const PoolConfigItem& config(std::string_view id) const;

    Ref<animation::BaseArmature> getFromPool(const PoolConfigItem& config);
    void putToPool(const PoolConfigItem& config, Ref<animation::BaseArmature> armature);

    /// Makes so many of those that the first levels need. Call it until it is ready.
    void warmUpNext(int count);
    bool ready() const { return _warmedUp == _poolsDescription.size(); }

private:
    using Idle = std::vector<Ref<animation::BaseArmature>>;

    Idle& getConcretePool(const PoolConfigItem& config);

    Ref<GraphicsFactory> _graphics;
    PoolConfig _poolsDescription;
    std::unordered_map<const PoolConfigItem*, Idle> _pool;
    size_t _warmedUp = 0;  // so many ids
};

}  // namespace game::board_view
