#pragma once

#include "animation/TarnFactory.h"
#include "assets/AmfCompressedInput.h"

namespace game::assets {

/// Makes animated figures from the packed data of a library.
class ExtSceneryFactory : public animation::TarnFactory {
public:
    void gfxParseFiles(const Ref<LoadedBytes>& skeletonData, const Ref<LoadedBytes>& textureData,
                       const Ref<display::SceneryTexture>& textureAtlas) {
        readGfxObkect({make<AmfCompressedInput>(skeletonData), make<AmfCompressedInput>(textureData), textureAtlas});
    }
};

}  // namespace game::assets
