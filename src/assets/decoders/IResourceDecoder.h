#pragma once

#include <string>

#include "platform/base/Value.h"

namespace game::events {
class EventDispatcher;
}

namespace game::assets {

/// Receives a loaded item under the name of its library. Also implemented by views that wait for a picture.
class IResourceDecoder {
public:
    virtual ~IResourceDecoder() = default;

    /// The item is a text, or one of these objects: LoadedBytes, display::NativeTextureWrapper, services::SoundExt or
    /// an IAssetWrapper. An exception means that the item is unusable: then another copy is tried.
    virtual void decode(const Value& item, const std::string& libId) = 0;
    virtual void failed(const std::string& /*libId*/) {}

    /// A decoder that keeps working after decode() returns false here and dispatches "complete" when done. Loaders wait
    /// for it.
    virtual bool isInstantCompletion() const { return true; }
    virtual bool isCompleted() const { return true; }
    virtual events::EventDispatcher* getEventDispatcher() { return nullptr; }
};

}  // namespace game::assets
