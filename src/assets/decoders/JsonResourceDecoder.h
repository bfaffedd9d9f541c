#pragma once

#include "assets/decoders/ResourceDecoderBase.h"

namespace game::assets {

/// For maps in JSON, which the asset manager then has as objects.
class JsonResourceDecoder : public ResourceDecoderBase {
public:
    void decode(const Value& item, const std::string& libId) override;
};

}  // namespace game::assets
