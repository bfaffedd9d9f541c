#pragma once

#include "platform/base/Object.h"

namespace game::assets {

class AssetsLibrary;

/// A user of a library that may still have to be loaded; usually a view.
class IAssetsLibrarySubscriber {
public:
    virtual ~IAssetsLibrarySubscriber() = default;
    virtual void onAssetLibraryReady(const Ref<AssetsLibrary>& library) = 0;
};

}  // namespace game::assets
