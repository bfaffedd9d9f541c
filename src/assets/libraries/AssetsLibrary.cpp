/*
 * Sorts an archive's files into atlases, textures, skeletal pages, texts and sounds. Texts and
 * sounds are read at once, while each picture goes through loadTexture(), which counts it as
 * pending until its callback has dealt with it. checkReady() runs after the reading and after each
 * picture; when nothing is left to wait for, it disposes the archive and dispatches COMPLETE.
 * dispose() ends in checkReady() too, so listeners still waiting then get their event.
 */
#include "assets/libraries/AssetsLibrary.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "assets/libraries/AssetManager.h"
#include "assets/libraries/TextureLoadHelper.h"
#include "platform/util/Cc.h"
#include "platform/util/tryTo.h"

namespace game::assets {

namespace {

constexpr std::string_view CHANNEL = "Assets";

std::string getFileName(std::string_view filename) {
    return std::string(filename.substr(0, filename.find('.')));
}

/// The part of a file's name after its first dot.
std::string_view getFileExtension(std::string_view filename) {
    // For "music.mp3" the dot is at 5, so the result starts at 6: "mp3". Without a dot the start
    // equals the name's size, which gives an empty extension; for an empty name it wraps round to
    // 0.
    return filename.substr(std::min(filename.find('.'), filename.size() - 1) + 1);
}

/// The skeleton, or a file of one of its pages: texture.amf3, texture.png, texture2.jpg and so on.
bool isSkeletonFile(std::string_view filename) {
    std::string name = getFileName(filename);
    // Cuts off the page number: in "texture2" the last non-digit is at 6, so everything from 7 on
    // goes. A name of digits only becomes empty, as npos + 1 is 0.
    name.erase(name.find_last_not_of("0123456789") + 1);
    const std::string_view extension = getFileExtension(filename);
    return filename == "skeleton.amf3" || (name == "texture" && (extension == "amf3" || extension == "png" ||
                                                                 extension == "jpg" || extension == "atf"));
}

}  // namespace

// Reading an archive.

void AssetsLibrary::initializeWithAsset(const Ref<IAssetWrapper>& asset) {
    Cc::logch(CHANNEL, "initializeWithAsset");
    _asset = asset;
    // Must be set before the first picture is requested. One that arrives at once would otherwise
    // bring the count to zero, and checkReady() would dispose the archive while it is still being
    // read.
    _isLoading = true;
    initAtlas();
    const std::vector<std::string> files = _asset->getFileList();
    for (size_t i = 0; i < files.size(); ++i) {
        // Atlases were requested by initAtlas(), so whatever begins with "atlas" is not taken as a
        // texture or a text here.
        const bool isPartOfAtlas = files[i].starts_with("atlas");
        const bool isFolder = files[i].empty() || files[i].ends_with('/');
        if (!isPartOfAtlas && !isFolder) {
            Cc::logch(CHANNEL, fmt::format("file {} of {} :: {}", i + 1, files.size(), files[i]));
            addFile(files[i]);
        }
    }
    initializeSkeletalFactory();
    _isLoading = false;
    checkReady();
}

void AssetsLibrary::initAtlas() {
    const auto has = [this](int number) { return _asset->hasFile(fmt::format("atlas{}.xml", number)); };
    // The unnumbered atlas counts only where there is no atlas1.xml. The numbers must run without
    // a gap: with 1, 2 and 4, atlas4 isn't loaded.
    if (!has(1) && _asset->hasFile("atlas.xml")) {
        registerAtlasFromAsset("atlas");
    }
    for (int number = 1; has(number); ++number) {
        registerAtlasFromAsset(fmt::format("atlas{}", number));
    }
}

void AssetsLibrary::registerAtlasFromAsset(const std::string& atlasName) {
    const std::string description = _asset->getText(atlasName + ".xml");
    loadTexture(atlasName, [this, description](const Ref<display::SceneryTexture>& texture) {
        const auto atlas = make<display::TextureAtlas>(texture, description);
        _atlases->addAtlas(atlas);
    });
}

void AssetsLibrary::addFile(const std::string& filename) {
    if (isSkeletonFile(filename)) {
        return;
    }
    const std::string_view extension = getFileExtension(filename);
    if (extension == "jpg" || extension == "png" || extension == "atf") {
        // Textures lose their extension, so hero.png and hero.jpg share the key "hero" and the
        // later arrival stays. Sounds and texts keep their whole filename.
        const std::string name = getFileName(filename);
        loadTexture(name, [this, name](const Ref<display::SceneryTexture>& texture) { _textures[name] = texture; });
    } else if (extension == "mp3" || extension == "ogg") {
        _files.try_emplace(filename, _asset->getSound(filename));
    } else {
        _files.insert_or_assign(filename, _asset->getText(filename));
    }
}

/// Armatures need the skeleton, and the description and the picture of each page.
void AssetsLibrary::initializeSkeletalFactory() {
    using Page = ExtSceneryFactory::Page;
    const auto hasPage = [this](const std::string& name) {
        const bool isDescribed = _asset->hasFile(name + ".amf3");
        const bool isFirst = name == ExtSceneryFactory::pageName(0);
        // A page needs both files or neither: texture2.amf3 without its picture throws, while the
        // absence of both ends the search for pages. The first page may not be absent.
        if (isDescribed != TextureLoadHelper::hasTexture(*_asset, name) || (isFirst && !isDescribed)) {
            throw std::runtime_error(fmt::format("the skeleton's page {} lacks its description or its picture", name));
        }
        return isDescribed;
    };
    if (!_asset->hasFile("skeleton.amf3")) {
        return;
    }
    const auto skeleton = make<LoadedBytes>(_asset->getBytes("skeleton.amf3"));
    const auto pages = std::make_shared<std::vector<Page>>();
    while (hasPage(ExtSceneryFactory::pageName(pages->size()))) {
        const std::string name = ExtSceneryFactory::pageName(pages->size());
        pages->push_back({make<LoadedBytes>(_asset->getBytes(name + ".amf3")), nullptr});
    }
    // Loading starts only when the list of pages is complete. A picture arriving at once would
    // otherwise find all pages so far filled and create the factory without the rest.
    for (size_t i = 0; i < pages->size(); ++i) {
        loadTexture(ExtSceneryFactory::pageName(i), [this, skeleton, pages, i](const auto& texture) {
            (*pages)[i].textureAtlas = texture;
            if (std::ranges::all_of(*pages, [](const Page& page) { return page.textureAtlas != nullptr; })) {
                _factory = make<ExtSceneryFactory>();
                _factory->gfxParseFiles(skeleton, *pages);
            }
        });
    }
}

/// Loads a texture and hands it to `take`. A texture that can't be used is reported, and the library does without it.
void AssetsLibrary::loadTexture(const std::string& textureName, TextureTaken take) {
    // Counted before the request, in case the callback comes during it.
    ++_pendingTextures;
    const auto taken = [this, textureName, take = std::move(take)](const Ref<display::SceneryTexture>& texture) {
        // The texture must be stored before checkReady() runs, because listeners to COMPLETE
        // expect the content to be in place.
        tryTo(fmt::format("use {} of the library {}", textureName, _name), [&] { take(texture); });
        --_pendingTextures;
        checkReady();
    };
    TextureLoadHelper::loadTexture(_asset, textureName, TextureCallback::closure(this, taken));
}

void AssetsLibrary::checkReady() {
    if (_isLoading || _pendingTextures > 0 || _isReady) {
        return;
    }
    // Set before the event, so that listeners see a ready library and a later call can't send the
    // event again.
    _isReady = true;
    if (const Ref<IAssetWrapper> asset = std::exchange(_asset, nullptr)) {
        asset->dispose();
    }
    Cc::logch(CHANNEL, "ready: " + _name);
    dispatchEvent(events::Event(events::Event::COMPLETE));
}

void AssetsLibrary::dispose() {
    // Unregistered first, so that lookups by name don't find a library that is half disposed.
    AssetManager::removeLibrary(*this);
    if (_factory) {
        std::exchange(_factory, nullptr)->dispose();
    }
    _files.clear();
    for (const auto& [name, texture] : std::exchange(_textures, {})) {
        texture->dispose();
    }
    _atlases->dispose();
    // The textures under way won't arrive any more, and whoever waits for the library would wait for ever.
    _pendingTextures = 0;
    checkReady();
}

// The library's content.

Ref<display::SceneryTexture> AssetsLibrary::getTexture(std::string_view fileName) const {
    const auto found = _textures.find(fileName);
    return _missing.replaceNull(found == _textures.end() ? nullptr : found->second, fileName);
}

Ref<display::SceneryTexture> AssetsLibrary::getSkeletalTexture(std::string_view fileName) const {
    // Only the factory's first atlas is searched; for the others there is
    // getSkeletalTextureAtlas().
    const Ref<display::TextureAtlas> atlas = _factory ? _factory->getFirstTextureAtlas() : nullptr;
    return _missing.replaceNull(atlas ? atlas->getTexture(fileName) : nullptr, fileName);
}

Ref<display::TextureAtlas> AssetsLibrary::getSkeletalTextureAtlas(std::string_view id) const {
    return _factory ? _factory->getTextureAtlas(id) : nullptr;
}

Value AssetsLibrary::getFile(std::string_view fileName) const {
    const auto found = _files.find(fileName);
    return found == _files.end() ? Value() : Value(found->second);
}

std::vector<std::string> AssetsLibrary::getFileNames() const {
    std::vector<std::string> names;
    for (const auto& [name, file] : _files) {
        names.push_back(name);
    }
    return names;
}

Ref<animation::SkeletalAnimationClip> AssetsLibrary::createSkeletalAnimationClip(
    std::string_view skeletonName, const ClassInfo& instanceClass, const animation::ClipSettings& settings) {
    if (!_factory) {
        return nullptr;
    }
    // The cast gives null for a class that isn't a skeletal clip, and a failed initialize() leads
    // to null as well.
    const auto clip = std::dynamic_pointer_cast<animation::SkeletalAnimationClip>(instanceClass.create());
    return clip && clip->initialize(_factory, skeletonName, settings) ? clip : nullptr;
}

}  // namespace game::assets
