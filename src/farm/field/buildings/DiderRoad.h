#pragma once

#include "assets/libraries/IAssetsLibrarySubscriber.h"
#include "display/drawing/Image.h"
#include "farm/field/objects/RoadBase.h"

namespace game::farm {

/// A piece of road, whose picture comes from the atlas of its library's armatures.
class DiderRoad : public RoadBase, public assets::IAssetsLibrarySubscriber {
public:
    using RoadBase::RoadBase;
    void dispose() override;

    void updateSprite(bool left, bool right, bool top, bool bottom) override;
    void onAssetLibraryReady(const Ref<assets::AssetsLibrary>& library) override;

private:
    const char* _roadTextureName = nullptr;
    float _roadScaleX = 1;
    Ref<display::Image> _image;
};

}  // namespace game::farm
