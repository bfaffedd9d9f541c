#pragma once

#include "animation/SkeletalAnimationClipDummy.h"
#include "assets/decoders/GraphicsFactoryDecoder.h"
#include "assets/libraries/AssetsLibrary.h"

namespace game::assets {

/// Stands for a library until that is loaded. It is never sorted itself: what it is asked for, the real one answers.
class AssetsLibraryOnFly : public AssetsLibrary {
public:
    using AssetsLibrary::AssetsLibrary;

    /// From this address, or from the one that is known for its name.
    void load(std::string_view libraryUrl);
    /// Ends the real library too, unless somebody has locked it.
    void dispose() override;

    bool isReady() const override { return true; }
    bool isReallyReady() const override { return _realLibrary && _realLibrary->isReallyReady(); }

    /// Null while there is no real library.
    Ref<display::SceneryTexture> getTexture(std::string_view fileName) const override;
    Ref<display::SceneryTexture> getSkeletalTexture(std::string_view fileName) const override;
    /// A plain figure can be had at once, and shows when the library has come. One of its own class can't.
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
