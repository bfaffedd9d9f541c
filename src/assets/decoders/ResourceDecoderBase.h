#pragma once

#include <map>

#include "assets/decoders/IResourceDecoder.h"
#include "assets/libraries/IAssetWrapper.h"
#include "platform/events/EventDispatcher.h"

namespace game::assets {

/// A decoder that may serve many libraries at once. One that isn't instant can leave work to agents, each of which
/// dispatches "complete" when it is done; the decoder dispatches it once all have finished.
class ResourceDecoderBase : public events::EventDispatcher, public IResourceDecoder {
public:
    bool isInstantCompletion() const override { return _isInstantCompletion; }
    bool isCompleted() const override { return _isInstantCompletion || _agents.empty(); }
    EventDispatcher* getEventDispatcher() override { return this; }

protected:
    explicit ResourceDecoderBase(bool isInstantCompletion = true) : _isInstantCompletion(isInstantCompletion) {}

    /// An agent that is waited for twice must dispatch "complete" twice.
    void waitDecodingAgentForCompleteEvent(const Ref<EventDispatcher>& agent);

    /// The loaded item as a library. Throws std::runtime_error if it isn't one.
    static Ref<IAssetWrapper> getAssetWrapper(const Value& item);

private:
    void decodingAgent_completeHandler(events::Event& event);

    bool _isInstantCompletion;
    std::map<Ref<EventDispatcher>, int> _agents;  // how many completions each agent still owes
};

}  // namespace game::assets
