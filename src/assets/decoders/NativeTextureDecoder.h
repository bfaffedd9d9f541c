#pragma once

#include "assets/decoders/ResourceDecoderBase.h"

namespace game::assets {

/// Registers pictures with AssetManager as textures.
class NativeTextureDecoder : public ResourceDecoderBase {
public:
    void decode(const Value& item, const std::string& libId) override;
};

}  // namespace game::assets
