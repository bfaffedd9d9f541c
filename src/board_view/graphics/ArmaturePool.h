#pragma once

#include <unordered_map>

#include "board_view/graphics/GraphicsFactory.h"
#include "board_view/graphics/PooledArmature.h"

namespace game::board_view {

/// A pool of armatures, which are costly to build and therefore reused. Take them through ArmaturePoolObject.
class ArmaturePool : public Object {
public:
    /// Throws std::runtime_error if the graphics lack something that the configuration lists.
    ArmaturePool(Ref<GraphicsFactory> graphics, PoolConfig poolsDescription);

    bool exists(std::string_view id) const { return _poolsDescription.has(id); }
    /// Throws std::invalid_argument for an unknown id.
    const PoolConfigItem& config(std::string_view id) const;
    const PoolConfig& poolConfig() const { return _poolsDescription; }

    /// Builds up to `count` of the armatures that are preallocated. Call it until the pool is ready.
    void warmUpNext(int count);
    bool ready() const { return warmedUpCount() == totalCount(); }
    int totalCount() const { return static_cast<int>(_poolQueue.size()); }
    int warmedUpCount() const { return _warmedUpCount; }

    /// The numbers of armatures currently in use and idle.
    int outCount() const { return _outCount; }
    int idleCount() const;

private:
    friend class ArmaturePoolObject;
    using Idle = std::vector<Ref<PooledArmature>>;

    Ref<PooledArmature> getFromPool(const PoolConfigItem& config);
    void putToPool(const PoolConfigItem& config, Ref<PooledArmature> figure);

    Idle& getConcretePool(const PoolConfigItem& config);
    Ref<PooledArmature> createInstance(const PoolConfigItem& config);

    Ref<GraphicsFactory> _graphics;
    PoolConfig _poolsDescription;
    std::unordered_map<const PoolConfigItem*, Idle> _pool;
    std::vector<const PoolConfigItem*> _poolQueue;  // one for each armature
    int _warmedUpCount = 0;
    int _outCount = 0;
};

}  // namespace game::board_view
