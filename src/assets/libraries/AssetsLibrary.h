#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "animation/SkeletalAnimationClip.h"
#include "assets/ExtSceneryFactory.h"
#include "assets/MissingPictures.h"
#include "assets/libraries/AtlasArray.h"
#include "assets/libraries/IAssetWrapper.h"
#include "platform/events/EventDispatcher.h"

namespace game::assets {

/// One loaded archive, sorted for use. Its files are told apart by their names:
///
///     atlas.png, atlas.xml              an atlas; or several: atlas1, atlas2 and so on
///     skeleton.amf3, texture.amf3/.png  armatures and their atlas, whose further pages are texture2 and so on
///     NAME.png, .jpg or .atf            the texture NAME
///     all others                        texts and sounds, by their whole names
///
/// Pictures may come later: it says "complete" when it is ready.
class AssetsLibrary : public events::EventDispatcher {
public:
    explicit AssetsLibrary(std::string name) : _name(std::move(name)) {}

    /// Once. The archive is disposed when all is taken out of it. Throws std::runtime_error when it is damaged.
    void initializeWithAsset(const Ref<IAssetWrapper>& asset);
    /// Gives everything back, and takes itself off the asset manager's list.
    void dispose() override;

    const std::string& name() const { return _name; }
    virtual bool isReady() const { return _isReady; }
    /// Also for one that stands for a library which is still to be loaded.
    virtual bool isReallyReady() const { return _isReady; }

    /// Missing ones are reported, and a picture stands for them.
    virtual Ref<display::SceneryTexture> getTexture(std::string_view fileName) const;
    /// The same in the atlas of the animated figures.
    virtual Ref<display::SceneryTexture> getSkeletalTexture(std::string_view fileName) const;
    /// Never null: empty where the library has no atlas.
    const Ref<AtlasArray>& getAtlas() const { return _atlases; }

    /// A text or a sound; null where there is none.
    Value getFile(std::string_view fileName) const;
    bool hasFile(std::string_view fileName) const { return _files.contains(fileName); }
    std::vector<std::string> getFileNames() const;

    /// A figure of its own, of the class that is asked for. Null when the library has no such figure.
    virtual Ref<animation::SkeletalAnimationClip> createSkeletalAnimationClip(
        std::string_view skeletonName, const ClassInfo& instanceClass = animation::SkeletalAnimationClip::info(),
        const animation::ClipSettings& settings = {});
    /// Null where there are no animated figures.
    const Ref<ExtSceneryFactory>& getFactory() const { return _factory; }
    Ref<display::TextureAtlas> getSkeletalTextureAtlas(std::string_view id) const;

private:
    using TextureTaken = std::function<void(const Ref<display::SceneryTexture>&)>;

    void initAtlas();
    void registerAtlasFromAsset(const std::string& atlasName);
    void addFile(const std::string& filename);
    void initializeSkeletalFactory();
    void loadTexture(const std::string& textureName, TextureTaken take);
    void checkReady();

    std::string _name;
    bool _isReady = false;
    bool _isLoading = false;
    int _pendingTextures = 0;
    std::map<std::string, Value, std::less<>> _files;
    std::map<std::string, Ref<display::SceneryTexture>, std::less<>> _textures;
    Ref<AtlasArray> _atlases = make<AtlasArray>();
    MissingPictures _missing;
    Ref<ExtSceneryFactory> _factory;
    Ref<IAssetWrapper> _asset;  // while it is read
};

}  // namespace game::assets
