#pragma once

#include <map>

#include "assets/decoders/IResourceDecoder.h"
#include "assets/libraries/IAssetWrapper.h"
#include "platform/events/EventDispatcher.h"

namespace game::assets {

/// A decoder that may serve many libraries at once. One that isn't instant can leave work to agents, each of which says
/// "complete" when it is done; the decoder says so once none of them is at work.
class ResourceDecoderBase : public events::EventDispatcher, public IResourceDecoder {
public:
    bool isInstantCompletion() const override { return _isInstantCompletion; }
    bool isCompleted() const override { return _isInstantCompletion || _agents.empty(); }
    EventDispatcher* getEventDispatcher() override { return this; }

protected:
    explicit ResourceDecoderBase(bool isInstantCompletion = true) : _isInstantCompletion(isInstantCompletion) {}

    /// For one that is waited for twice, it has to say "complete" twice.
    void waitDecodingAgentForCompleteEvent(const Ref<EventDispatcher>& agent);

    /// The loaded item as a library. Throws std::runtime_error when it is none.
    static Ref<IAssetWrapper> getAssetWrapper(const Value& item);

private:
    void decodingAgent_completeHandler(events::Event& event);

    bool _isInstantCompletion;
    std::map<Ref<EventDispatcher>, int> _agents;  // how often each is waited for
};

}  // namespace game::assets
