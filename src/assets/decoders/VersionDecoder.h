#pragma once

#include "assets/decoders/ResourceDecoderBase.h"

namespace game::assets {

/// Decodes the version file.
class VersionDecoder : public ResourceDecoderBase {
public:
    void decode(const Value& item, const std::string& libId) override;
};

}  // namespace game::assets
