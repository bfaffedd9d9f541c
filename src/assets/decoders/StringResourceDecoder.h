#pragma once

#include "assets/decoders/ResourceDecoderBase.h"

namespace game::assets {

/// Registers texts with AssetManager unchanged.
class StringResourceDecoder : public ResourceDecoderBase {
public:
    void decode(const Value& item, const std::string& libId) override;
};

}  // namespace game::assets
