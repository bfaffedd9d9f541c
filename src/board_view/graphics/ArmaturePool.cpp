#include "board_view/graphics/ArmaturePool.h"

#include <fmt/format.h>

#include <stdexcept>

namespace game::board_view {

const PoolConfigItem& ArmaturePool::config(std::string_view id) const {
    if (const PoolConfigItem* const found = _poolsDescription.find(id)) {
        return *found;
    }
    throw std::invalid_argument(fmt::format("No graphics config for {}", id));
}

/// Recorded meshes serve all ids that are shown so.
ArmaturePool::Idle& ArmaturePool::getConcretePool(const PoolConfigItem& config) {
    return _pool[config.isCachedMesh() ? nullptr : &config];
}

Ref<animation::BaseArmature> ArmaturePool::getFromPool(const PoolConfigItem& config) {
    Idle& idle = getConcretePool(config);
    if (idle.empty()) {
        Ref<animation::BaseArmature> armature = _graphics->createArmatureByConfig(config);
        if (!armature) {
            throw std::invalid_argument(fmt::format("The graphics have no {}", config.armature));
        }
        return armature;
    }
    Ref<animation::BaseArmature> armature = std::move(idle.back());
    idle.pop_back();
    if (config.isCachedMesh()) {
        _graphics->bindArmatureData(config, static_cast<animation::CachedMeshArmature&>(*armature));
    }
    return armature;
}

void ArmaturePool::putToPool(const PoolConfigItem& config, Ref<animation::BaseArmature> armature) {
    armature->removeEventListeners();
    armature->animation().stop();
    armature->display()->removeFromParent();
    armature->display()->resetToOrigin();
    getConcretePool(config).push_back(std::move(armature));
}

void ArmaturePool::warmUpNext(int count) {
    for (; count > 0 && !ready(); ++_warmedUp) {
        const PoolConfigItem& config = (_poolsDescription.begin() + static_cast<ptrdiff_t>(_warmedUp))->second;
        Idle made;
        for (int i = 0; i < config.count; ++i, --count) {
            made.push_back(_graphics->createArmatureByConfig(config));
        }
        for (Ref<animation::BaseArmature>& armature : made) {
            if (armature) {
                putToPool(config, std::move(armature));
            }
        }
    }
}

}  // namespace game::board_view
