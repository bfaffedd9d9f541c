#pragma once

#include "assets/decoders/ResourceDecoderBase.h"

namespace game::assets {

/// For the texts of a language, in an archive that is named after it. One that is of no use leaves the language as it
/// was.
class LanguageDecoder : public ResourceDecoderBase {
public:
    /// The dispatcher says that the language has changed.
    explicit LanguageDecoder(events::EventDispatcher& eventDispatcher) : _eventDispatcher(eventDispatcher) {}

    void decode(const Value& item, const std::string& libId) override;

private:
    events::EventDispatcher& _eventDispatcher;
};

}  // namespace game::assets
