#pragma once

#include "animation/SkeletalAnimationClipDummy.h"
#include "assets/decoders/GraphicsFactoryDecoder.h"
#include "assets/libraries/AssetsLibrary.h"

namespace game::assets {

/// A placeholder for a library that is still loading. It has no content of its own and forwards lookups to the real
/// library.
class AssetsLibraryOnFly : public AssetsLibrary {
public:
    using AssetsLibrary::AssetsLibrary;

    /// Loads from this URL, or from the one known for the library's name.
    void load(std::string_view libraryUrl);
    /// Also disposes the real library, unless that is locked.
    void dispose() override;

    bool isReady() const override { return true; }
    bool isReallyReady() const override { return _realLibrary && _realLibrary->isReallyReady(); }

    /// Null while there is no real library.
    Ref<display::SceneryTexture> getTexture(std::string_view fileName) const override;
    Ref<display::SceneryTexture> getSkeletalTexture(std::string_view fileName) const override;
    /// A plain clip is returned at once and appears when the library has loaded. A clip of a subclass can't be created
    /// before that.
    Ref<animation::SkeletalAnimationClip> createSkeletalAnimationClip(std::string_view skeletonName,
                                                                      const ClassInfo& instanceClass,
                                                                      const animation::ClipSettings& settings) override;

private:
    void onDecoderAllCompelte(events::Event& event);
    void recreateDummySkeletalClips();
    void notifyAllSubscribers();

    Ref<GraphicsFactoryDecoder> _decoder;
    Ref<AssetsLibrary> _realLibrary;
    std::vector<Ref<animation::SkeletalAnimationClipDummy>> _dummySkeletalClips;
};

}  // namespace game::assets
