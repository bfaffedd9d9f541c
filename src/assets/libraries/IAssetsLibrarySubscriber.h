#pragma once

#include "platform/base/Object.h"

namespace game::assets {

class AssetsLibrary;

/// Who needs a library that may still have to be loaded: mostly a view.
class IAssetsLibrarySubscriber {
public:
    virtual ~IAssetsLibrarySubscriber() = default;
    virtual void onAssetLibraryReady(const Ref<AssetsLibrary>& library) = 0;
};

}  // namespace game::assets
