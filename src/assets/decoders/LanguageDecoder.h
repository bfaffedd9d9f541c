#pragma once

#include "assets/decoders/ResourceDecoderBase.h"

namespace game::assets {

/// Decodes the texts of a language from an archive named after it. An unusable archive leaves the language unchanged.
class LanguageDecoder : public ResourceDecoderBase {
public:
    /// Language changes are announced on the dispatcher.
    explicit LanguageDecoder(events::EventDispatcher& eventDispatcher) : _eventDispatcher(eventDispatcher) {}

    void decode(const Value& item, const std::string& libId) override;

private:
    events::EventDispatcher& _eventDispatcher;
};

}  // namespace game::assets
