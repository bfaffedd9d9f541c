#pragma once

#include "assets/decoders/ResourceDecoderBase.h"

namespace game::assets {

/// Decodes graphics libraries. Completes once all its libraries are ready.
class GraphicsFactoryDecoder : public ResourceDecoderBase {
public:
    GraphicsFactoryDecoder() : ResourceDecoderBase(false) {}

    void decode(const Value& item, const std::string& libId) override;
};

}  // namespace game::assets
