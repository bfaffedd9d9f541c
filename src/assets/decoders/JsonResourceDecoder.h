#pragma once

#include "assets/decoders/ResourceDecoderBase.h"

namespace game::assets {

/// Decodes JSON maps and registers them with AssetManager as objects.
class JsonResourceDecoder : public ResourceDecoderBase {
public:
    void decode(const Value& item, const std::string& libId) override;
};

}  // namespace game::assets
