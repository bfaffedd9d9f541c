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
    /// Frees all content and unregisters the library from AssetManager.
    void dispose() override;

    const std::string& name() const { return _name; }
    virtual bool isReady() const { return _isReady; }
    /// Whether the content is loaded; also reliable for the placeholder of a library that is still loading.
    virtual bool isReallyReady() const { return _isReady; }

    /// A missing texture is reported and replaced by a placeholder.
    virtual Ref<display::SceneryTexture> getTexture(std::string_view fileName) const;
    /// The same for the atlas of the armatures.
    virtual Ref<display::SceneryTexture> getSkeletalTexture(std::string_view fileName) const;
    /// Never null: empty where the library has no atlas.
    const Ref<AtlasArray>& getAtlas() const { return _atlases; }

    /// A text or a sound; null where there is none.
    Value getFile(std::string_view fileName) const;
    bool hasFile(std::string_view fileName) const { return _files.contains(fileName); }
    std::vector<std::string> getFileNames() const;

    /// Creates a new clip of the requested class. Null if the library has no such armature.
    virtual Ref<animation::SkeletalAnimationClip> createSkeletalAnimationClip(
        std::string_view skeletonName, const ClassInfo& instanceClass = animation::SkeletalAnimationClip::info(),
        const animation::ClipSettings& settings = {});
    /// Null if the library has no armatures.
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
    Ref<IAssetWrapper> _asset;  // held while the library is being read
};

}  // namespace game::assets
