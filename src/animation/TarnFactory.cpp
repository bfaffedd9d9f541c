/*
 * Keeps skeletons and texture atlases in two dictionaries by name and builds armatures from a
 * matching pair. Reading a GfxObject files both under the skeleton's name, which is how a lookup
 * gets from an armature to its pictures. Both build methods go through getArmatureDataPackage(),
 * which finds the skeleton first, then its atlas, then the page to draw from. Unknown names give
 * null, while adding a null value or a taken name throws.
 */
#include "animation/TarnFactory.h"

#include <algorithm>
#include <stdexcept>

#include "animation/reading/atlasReader.h"
#include "animation/reading/skeletonReader.h"

namespace game::animation {

namespace {

// A missing name and a null value would look the same to the caller; add() keeps null values out
// of the dictionaries.
template <class T>
T valueOrNull(const OrderedMap<std::string, T>& values, std::string_view name) {
    const T* const found = values.find(name);
    return found ? *found : nullptr;
}

// Both checks come before the assignment, since operator[] would otherwise replace the value of a
// taken name.
template <class T>
void add(OrderedMap<std::string, T>& values, const std::string& name, T value) {
    if (!value) {
        throw std::invalid_argument("There is nothing to be added as " + name);
    }
    if (values.has(name)) {
        throw std::invalid_argument("There is a " + name + " already");
    }
    values[name] = std::move(value);
}

bool hasAllPictures(const display::TextureAtlas& page, const ArmatureData& armature) {
    const auto isOnPage = [&](const DisplayData& display) {
        // Finding the name is not enough: the picture must also lie on this page's own texture. A
        // display that is an armature itself passes without a picture.
        const Ref<display::SubTexture> picture = page.getTexture(display.name);
        return display.isArmature || (picture && picture->parent() == page.texture());
    };
    return std::ranges::all_of(armature.skins, [&](const SkinData& skin) {
        return std::ranges::all_of(skin.slots,
                                   [&](const SlotData& slot) { return std::ranges::all_of(slot.displays, isOnPage); });
    });
}

/// A mesh has one texture, so an armature takes all its pictures from one page where a page has them all.
Ref<display::TextureAtlas> pageFor(const ArmatureData& armature, const Ref<display::TextureAtlas>& atlas) {
    if (!atlas || atlas->morePages().empty() || hasAllPictures(*atlas, armature)) {
        return atlas;
    }
    // The first page that has all pictures wins. If none has, the main atlas is the fallback, so
    // the result is null only where the atlas itself is.
    const auto page =
        std::ranges::find_if(atlas->morePages(), [&](const auto& other) { return hasAllPictures(*other, armature); });
    return page != atlas->morePages().end() ? *page : atlas;
}

}  // namespace

void TarnFactory::readGfxObkect(const GfxObject& gfx) {
    if (!gfx.textureAtlas) {
        throw std::invalid_argument("A skeleton without pictures");
    }
    // Everything is parsed before the first add, so data that can't be parsed throw while both
    // dictionaries are still unchanged.
    const Ref<const SkeletalData> skeleton = readSkeleton(*gfx.skeletonData);
    const Ref<display::TextureAtlas> atlas = readTextureAtlas(*gfx.textureData, gfx.textureAtlas);
    for (const GfxObject::Page& page : gfx.morePages) {
        atlas->addPage(readTextureAtlas(*page.textureData, page.textureAtlas));
    }
    addSkeletonData(skeleton);
    addTextureAtlas(atlas, skeleton->name);
}

void TarnFactory::addSkeletonData(Ref<const SkeletalData> data, std::string name) {
    if (name.empty() && data) {
        name = data->name;
    }
    if (name.empty()) {
        throw std::invalid_argument("Unnamed data!");
    }
    add(_skeletalDataDic, name, std::move(data));
}

void TarnFactory::addTextureAtlas(Ref<display::TextureAtlas> atlas, const std::string& name) {
    add(_textureAtlasDic, name, std::move(atlas));
}

Ref<const SkeletalData> TarnFactory::getSkeletonData(std::string_view name) const {
    return valueOrNull(_skeletalDataDic, name);
}

Ref<display::TextureAtlas> TarnFactory::getTextureAtlas(std::string_view name) const {
    return valueOrNull(_textureAtlasDic, name);
}

Ref<display::TextureAtlas> TarnFactory::getFirstTextureAtlas() const {
    return _textureAtlasDic.empty() ? nullptr : _textureAtlasDic.begin()->second;
}

TarnFactory::BuildArmatureDataPackage TarnFactory::getArmatureDataPackage(std::string_view armatureName,
                                                                          const ArmatureSource& source) const {
    for (const auto& [name, skeleton] : _skeletalDataDic) {
        if (!source.fromSkeletalDataName.empty() && source.fromSkeletalDataName != name) {
            continue;
        }
        // The search ends at the first skeleton that has the armature, even if its atlas is
        // missing. If "a" was added before "b", both have the armature and only "b" has an atlas,
        // a search without a skeleton's name returns "a" with a null atlas, and the build methods
        // return null.
        if (const ArmatureData* const armature = skeleton->getArmatureDataByName(armatureName)) {
            const std::string& atlas = source.fromTextureAtlasName.empty() ? name : source.fromTextureAtlasName;
            return {skeleton, armature, pageFor(*armature, getTextureAtlas(atlas))};
        }
    }
    return {};
}

Ref<FastArmature> TarnFactory::buildFastArmature(std::string_view armatureName, FastArmature::Settings settings,
                                                 const ArmatureSource& source) const {
    const BuildArmatureDataPackage package = getArmatureDataPackage(armatureName, source);
    return package ? make<FastArmature>(package.skeletalData, *package.armatureData, package.textureAtlas,
                                        std::move(settings))
                   : nullptr;
}

Ref<CachedMeshArmature> TarnFactory::buildCachedMeshArmature(std::string_view armatureName,
                                                             const ArmatureSource& source) const {
    const BuildArmatureDataPackage package = getArmatureDataPackage(armatureName, source);
    // This Ref points to the armature's data but shares ownership of the whole skeleton, so the
    // data stay valid while it is held, even after dispose().
    return package ? make<CachedMeshArmature>(Ref<const ArmatureData>(package.skeletalData, package.armatureData),
                                              *package.textureAtlas)
                   : nullptr;
}

void TarnFactory::dispose(bool disposeData) {
    _skeletalDataDic.clear();
    // The member is emptied before the atlases are disposed, so a disposed atlas can't be looked
    // up here.
    for (const auto& [name, atlas] : std::exchange(_textureAtlasDic, {})) {
        if (disposeData) {
            atlas->dispose();
        }
    }
}

}  // namespace game::animation
