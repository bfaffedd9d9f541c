#pragma once

#include <map>
#include <string>

#include "platform/base/Delegate.h"
#include "platform/context/AppContext.h"

namespace game::assets {

class CoreResourceLoader;

/// All resource loaders of the running game, and who hears of their failures.
class ResourceLoaders : public Object {
public:
    static ResourceLoaders& getInstance() { return context::AppContext::getOrAdd<ResourceLoaders>(); }
    /// Destroys all loaders.
    void dispose() override;

    std::map<std::string, Ref<CoreResourceLoader>, std::less<>> byName;

    using Answer = Delegate<void()>;
    /// Asks the player about downloads that failed. While this is unset, they are retried after a pause.
    Delegate<void(const Answer& onRetry, const Answer& onCancel)> askToRetry;
    /// Called when a packaged resource is damaged and no other copy is available.
    Delegate<void(const std::string& description)> onFatalError;
    /// Hears that a decoder has thrown. That is logged already, and another copy of the library is tried.
    Delegate<void()> onDecoderError;
};

}  // namespace game::assets
