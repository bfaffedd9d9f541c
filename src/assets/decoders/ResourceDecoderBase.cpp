/*
 * Gives decoders their shared handling of archives and of work that finishes later. Each agent is
 * counted in _agents until it has dispatched "complete" as often as it was waited for.
 */
#include "assets/decoders/ResourceDecoderBase.h"

#include <stdexcept>

#include "assets/libraries/ZipAssetWrapper.h"

namespace game::assets {

void ResourceDecoderBase::waitDecodingAgentForCompleteEvent(const Ref<EventDispatcher>& agent) {
    ++_agents[agent];
    agent->addEventListener(events::Event::COMPLETE, {this, &ResourceDecoderBase::decodingAgent_completeHandler});
}

void ResourceDecoderBase::decodingAgent_completeHandler(events::Event& event) {
    const auto agent = _agents.find(refTo(event.target()));
    // An agent that was waited for twice goes from 2 to 1 here and stays; its second event brings
    // it to 0.
    if (agent == _agents.end() || --agent->second > 0) {
        return;
    }
    // The listener is removed first, because the map entry holds the reference used here.
    agent->first->removeEventListener(events::Event::COMPLETE,
                                      {this, &ResourceDecoderBase::decodingAgent_completeHandler});
    _agents.erase(agent);
    if (_agents.empty()) {
        dispatchEvent(events::Event(events::Event::COMPLETE));
    }
}

Ref<IAssetWrapper> ResourceDecoderBase::getAssetWrapper(const Value& item) {
    if (const auto wrapper = item.asObject<IAssetWrapper>()) {
        return wrapper;
    }
    // Plain bytes are taken for a zip archive.
    if (const auto archive = item.asObject<LoadedBytes>()) {
        return make<ZipAssetWrapper>(archive);
    }
    throw std::runtime_error("this is no library");
}

}  // namespace game::assets
