/*
 * Remembers objects by weak reference, so being listed keeps none of them alive, and disposes of
 * the living ones on request.
 */
#include "services/SingletonManager.h"

#include "platform/base/Log.h"

namespace game::services {

namespace {

std::vector<Weak<Object>> singletons;

}  // namespace

void SingletonManager::addSingleton(Object* singleton) {
    // Entries of ended objects are dropped here, so the list doesn't grow with each replacement.
    std::erase_if(singletons, [](const Weak<Object>& each) { return each.expired(); });
    singletons.push_back(weakTo(singleton));
}

void SingletonManager::destroyAllSingletons() {
    while (!singletons.empty()) {  // one that ends may make another
        // The list is emptied before the walk, so an object added by a dispose() waits for the
        // next round and can't disturb this loop.
        for (const Weak<Object>& each : std::exchange(singletons, {})) {
            if (const Ref<Object> singleton = each.lock()) {
                log::contained(singleton->className(), [&] { singleton->dispose(); });
            }
        }
    }
}

}  // namespace game::services
