#pragma once

#include <string>

#include "platform/base/Value.h"

namespace game::events {
class EventDispatcher;
}

namespace game::assets {

/// Takes what was loaded, under the name of its library. Views that wait for a picture do too.
class IResourceDecoder {
public:
    virtual ~IResourceDecoder() = default;

    /// The item is a text, or one of these objects: LoadedBytes, display::NativeTextureWrapper, services::SoundExt or
    /// an IAssetWrapper. What it throws says that the item is of no use: then another copy is tried.
    virtual void decode(const Value& item, const std::string& libId) = 0;
    virtual void failed(const std::string& /*libId*/) {}

    /// One that goes on after decode() says "complete" when it is done, here. Loaders wait for it.
    virtual bool isInstantCompletion() const { return true; }
    virtual bool isCompleted() const { return true; }
    virtual events::EventDispatcher* getEventDispatcher() { return nullptr; }
};

}  // namespace game::assets
