#pragma once

#include "animation/GfxObject.h"
#include "animation/armature/FastArmature.h"
#include "animation/recorded/CachedMeshArmature.h"

namespace game::animation {

/// Where an armature's data are looked for. Without a skeleton's name that is all skeletons, in the order of adding; an
/// atlas has the name of its skeleton unless one is given here.
struct ArmatureSource {
    std::string fromSkeletalDataName = {};
    std::string fromTextureAtlasName = {};
};

/// Builds armatures from the data of one library.
class TarnFactory : public Object {
public:
    /// Throws std::runtime_error or std::invalid_argument for broken data and for a skeleton that was already added;
    /// nothing is added then.
    void readGfxObkect(const GfxObject& gfx);

    /// An empty name means the data's own name. Throws std::invalid_argument if there is no name at all, or the name is
    /// taken.
    void addSkeletonData(Ref<const SkeletalData> data, std::string name = {});
    void addTextureAtlas(Ref<display::TextureAtlas> atlas, const std::string& name);
    void removeSkeletonData(std::string_view name) { _skeletalDataDic.remove(name); }
    void removeTextureAtlas(std::string_view name) { _textureAtlasDic.remove(name); }

    /// Null if there is no such skeleton.
    Ref<const SkeletalData> getSkeletonData(std::string_view name) const;
    const ArmatureData* getArmatureData(std::string_view armatureName) const {
        return getArmatureDataPackage(armatureName, {}).armatureData;
    }
    Ref<display::TextureAtlas> getTextureAtlas(std::string_view name) const;
    Ref<display::TextureAtlas> getFirstTextureAtlas() const;

    /// Null where the armature or its atlas is missing. Without a name it is the first armature. Throws as FastArmature
    /// does.
    Ref<FastArmature> buildFastArmature(std::string_view armatureName, FastArmature::Settings settings = {},
                                        const ArmatureSource& source = {}) const;
    Ref<CachedMeshArmature> buildCachedMeshArmature(std::string_view armatureName,
                                                    const ArmatureSource& source = {}) const;

    /// Forgets all data, and disposes the atlases unless told not to. Armatures keep what they were built from.
    void dispose() override { dispose(true); }
    void dispose(bool disposeData);

private:
    struct BuildArmatureDataPackage {
        Ref<const SkeletalData> skeletalData;
        const ArmatureData* armatureData = nullptr;
        Ref<display::TextureAtlas> textureAtlas;

        explicit operator bool() const { return armatureData && textureAtlas; }
    };
    BuildArmatureDataPackage getArmatureDataPackage(std::string_view armatureName, const ArmatureSource& source) const;

    OrderedMap<std::string, Ref<const SkeletalData>> _skeletalDataDic;
    OrderedMap<std::string, Ref<display::TextureAtlas>> _textureAtlasDic;
};

}  // namespace game::animation
