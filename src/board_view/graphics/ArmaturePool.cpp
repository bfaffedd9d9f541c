/*
 * Keeps idle armatures in lists, hands them out and takes them back. The constructor checks each
 * configuration and queues one entry for every instance to preallocate, and warmUpNext() works
 * through that queue in portions. getFromPool() takes from the end of a list and builds an
 * armature when the list is empty, while putToPool() cleans one and appends it.
 */
#include "board_view/graphics/ArmaturePool.h"

#include <fmt/format.h>

#include <stdexcept>

namespace game::board_view {

ArmaturePool::ArmaturePool(Ref<GraphicsFactory> graphics, PoolConfig poolsDescription)
    : _graphics(std::move(graphics)), _poolsDescription(std::move(poolsDescription)) {
    for (const auto& [id, config] : _poolsDescription) {
        _graphics->check(config);
        // A count of 3 adds the same pointer three times. It points into _poolsDescription, as do
        // the keys of _pool, so that map must not change afterwards.
        _poolQueue.insert(_poolQueue.end(), static_cast<size_t>(config.count), &config);
    }
}

const PoolConfigItem& ArmaturePool::config(std::string_view id) const {
    if (const PoolConfigItem* const found = _poolsDescription.find(id)) {
        return *found;
    }
    throw std::invalid_argument(fmt::format("No graphics config for {}", id));
}

/// The idle armatures for an id. All ids with recorded meshes share one list, because these armatures can show any of
/// them.
ArmaturePool::Idle& ArmaturePool::getConcretePool(const PoolConfigItem& config) {
    return _pool[config.isCachedMesh() ? nullptr : &config];
}

Ref<PooledArmature> ArmaturePool::createInstance(const PoolConfigItem& config) {
    return make<PooledArmature>(_graphics->createArmatureByConfig(config));
}

Ref<PooledArmature> ArmaturePool::getFromPool(const PoolConfigItem& config) {
    Idle& idle = getConcretePool(config);
    if (idle.empty()) {
        idle.push_back(createInstance(config));
    } else if (config.isCachedMesh()) {
        // An armature from the shared list may have shown another id last, so it is bound to this
        // configuration again. The cast relies on that list holding only armatures built for
        // cached meshes.
        _graphics->bindArmatureData(config, static_cast<animation::CachedMeshArmature&>(idle.back()->armature()));
    }
    Ref<PooledArmature> figure = std::move(idle.back());
    idle.pop_back();
    ++_outCount;
    return figure;
}

void ArmaturePool::putToPool(const PoolConfigItem& config, Ref<PooledArmature> figure) {
    --_outCount;
    // Cleaning comes before the check below, so that even an armature that is dropped leaves the
    // juggler and gives up its callback.
    figure->clean();
    display::DisplayObject& shown = *figure->armature().display();
    if (shown.disposed()) {
        return;  // it was disposed with its container, and would stay invisible
    }
    shown.removeFromParent();
    shown.resetToOrigin();
    shown.setShaderFilter(nullptr);
    getConcretePool(config).push_back(std::move(figure));
}

void ArmaturePool::warmUpNext(int count) {
    for (; count > 0 && !ready(); --count, ++_warmedUpCount) {
        // The count of finished armatures is also the index of the next entry. With 5 queued and 3
        // built, a call for 10 builds entries 3 and 4 and stops.
        const PoolConfigItem& config = *_poolQueue[static_cast<size_t>(_warmedUpCount)];
        getConcretePool(config).push_back(createInstance(config));
    }
}

int ArmaturePool::idleCount() const {
    size_t count = 0;
    for (const auto& [config, idle] : _pool) {
        count += idle.size();
    }
    return static_cast<int>(count);
}

}  // namespace game::board_view
