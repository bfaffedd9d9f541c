#pragma once

#include "assets/decoders/ResourceDecoderBase.h"

namespace game::assets {

/// For texts, which the asset manager then has as they are.
class StringResourceDecoder : public ResourceDecoderBase {
public:
    void decode(const Value& item, const std::string& libId) override;
};

}  // namespace game::assets
