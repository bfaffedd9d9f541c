/*
 * Fills asset libraries from small zip archives made in memory and checks what becomes of the
 * files: textures, atlases, sounds or plain files. load registers an archive as "lib" and runs the
 * player until the library is ready. Pictures differ in width, which tells where a texture came
 * from. Other tests cover the shared picture for missing textures, the release of textures with
 * their library, and a damaged download.
 */
#include <fmt/format.h>

#include "assets/EmbedManager.h"
#include "assets/decoders/GraphicsFactoryDecoder.h"
#include "assets/libraries/AssetsLibrary.h"
#include "assets/libraries/TextureLoadHelper.h"
#include "assets/libraries/ZipAssetWrapper.h"
#include "display/textures/ConcreteTexture.h"
#include "tests/assets/AssetsTest.h"
#include "tests/support/testData.h"

namespace game::assets {
namespace {

using testing::ElementsAre;

/// A picture that can be told by its width.
std::string png(int width) {
    // Two rows of four bytes a pixel, all 255.
    const engine::Picture picture{width, 2, Bytes(static_cast<size_t>(width) * 2 * 4, std::byte{255})};
    return std::string(asText(picture.toPng()));
}

std::string atlas(std::string_view region) {
    return fmt::format(R"(<TextureAtlas><SubTexture name="{}" x="0" y="0" width="2" height="2"/></TextureAtlas>)",
                       region);
}

class AssetsLibraryTest : public AssetsTest {
protected:
    using Files = std::vector<std::pair<std::string, std::string>>;

    static Ref<IAssetWrapper> archiveOf(const Files& files) {
        const std::string zip = zipOf(files);
        const auto bytes = asBytes(zip);
        return make<ZipAssetWrapper>(make<LoadedBytes>(Bytes(bytes.begin(), bytes.end())));
    }

    Ref<AssetsLibrary> load(const Files& files) {
        // The library need not be ready on return, so the player runs until it is. What the load
        // throws passes on to the test.
        const Ref<AssetsLibrary> library = AssetManager::addAssetsFromAsset("lib", archiveOf(files));
        EXPECT_TRUE(player.waitFor([&] { return library->isReady(); }));
        return library;
    }
};

TEST_F(AssetsLibraryTest, sortsAnArchive) {
    const Ref<AssetsLibrary> library = load({{"ui.png", png(5)},
                                             {"a.b.png", "a text"},
                                             {"click.mp3", std::string(asText(test::dataFile("tone.mp3")))},
                                             {"atlas.txt", "left out"},
                                             {"folder/", ""}});
    EXPECT_EQ(library->getTexture("ui")->width(), 5);
    // With a second dot in its name, a.b.png isn't decoded but stays a plain file under its full
    // name. ui.png became a texture and isn't listed.
    EXPECT_THAT(library->getFileNames(), ElementsAre("a.b.png", "click.mp3"));
    EXPECT_EQ(library->getFile("a.b.png").asString(), "a text");
    EXPECT_GT(library->getFile("click.mp3").asObject<services::SoundExt>()->soundLength(), 0.1);
    // A missing skeleton gives null, while a missing texture gives the shared picture.
    EXPECT_EQ(library->createSkeletalAnimationClip("hen"), nullptr);

    EXPECT_EQ(library->getTexture("missing"), EmbedManager::getMissingTexture());
}

TEST_F(AssetsLibraryTest, keepsItsAtlasesInOrder) {
    const Ref<AssetsLibrary> library = load({{"atlas.xml", atlas("unnumbered")},
                                             {"atlas4.xml", atlas("afterAGap")},
                                             {"atlas2.xml", atlas("hen")},
                                             {"atlas2.png", png(4)},
                                             {"atlas1.xml", atlas("hen")},
                                             {"atlas1.png", png(300)}});
    const AtlasArray& atlases = *library->getAtlas();
    // Atlases count from 1 without a gap, so atlas.xml and atlas4.xml are not read. "hen" is in
    // both others, and atlas1 with its picture 300 wide wins, though it stands later in the
    // archive.
    EXPECT_EQ(atlases.getTexture("hen")->root()->width(), 300);
    // With true, a missing name gives null instead of the shared picture.
    EXPECT_EQ(atlases.getTexture("unnumbered", true), nullptr);
    EXPECT_EQ(atlases.getTexture("afterAGap", true), nullptr);
    EXPECT_EQ(atlases.getTexture("afterAGap"), EmbedManager::getMissingTexture());
    // Half of a region 2 wide is 1. A missing name gives null here without being asked to.
    EXPECT_EQ(atlases.getTextureCroped("hen", 0.5F)->width(), 1);
    EXPECT_EQ(atlases.getTextureCroped("missing"), nullptr);
}

TEST_F(AssetsLibraryTest, isReadyWhateverIsWrongWithItsPictures) {
    // load waits until the library is ready, so neither the broken picture nor the atlas without
    // XML may hold that up.
    const Ref<AssetsLibrary> library =
        load({{"broken.png", "no picture"}, {"atlas.xml", "no XML"}, {"atlas.png", png(4)}, {"fine.png", png(3)}});
    EXPECT_EQ(library->getTexture("fine")->width(), 3);
    EXPECT_NE(library->getTexture("broken"), nullptr);
}

TEST_F(AssetsLibraryTest, endsWithAllItHolds) {
    const Ref<AssetsLibrary> library = load({{"ui.png", png(5)}, {"missing.png", "no picture"}});
    // Held beyond the library to show that removal frees the picture even while a reference is
    // left: its handle becomes 0.
    const Ref<engine::Texture> picture = library->getTexture("ui")->texture();
    AssetManager::removeAssetLibrary("lib");
    EXPECT_EQ(picture->handle(), 0U);
    EXPECT_EQ(AssetManager::getByName("lib"), nullptr);

    // A newer library of the same name stays registered when the replaced one is disposed.
    const Ref<AssetsLibrary> replaced = load({{"a.txt", "a"}});
    // Takes the name over from replaced, which lives on through its reference.
    load({{"a.txt", "a"}});
    replaced->dispose();
    EXPECT_NE(AssetManager::getByName("lib"), nullptr);
}

class Eye : public Object {
public:
    void see(const Ref<display::SceneryTexture>& texture) { seen = texture; }
    Ref<display::SceneryTexture> seen;
};

TEST_F(AssetsLibraryTest, thePictureForMissingOnesIsSharedAndStays) {
    packed.write("Textures/missing.png", png(7));
    const auto eye = make<Eye>();
    const auto archive = archiveOf({{"a.txt", "a"}});
    EXPECT_FALSE(TextureLoadHelper::hasTexture(*archive, "x"));
    // The archive has no "x", so the callback gets the shared picture, and gets it before the call
    // returns, as nothing here runs the player.
    TextureLoadHelper::loadTexture(archive, "x", {eye.get(), &Eye::see});
    EXPECT_EQ(eye->seen->width(), 7);
    // Disposing of what was received must not free the picture that others share.
    eye->seen->dispose();
    EXPECT_NE(EmbedManager::getMissingTexture()->texture()->handle(), 0U);
}

TEST_F(AssetsLibraryTest, aMissingPictureIsReplacedAndLoggedOnce) {
    const Ref<AssetsLibrary> library = load({{"a.txt", "no atlas at all"}});
    // Two searches for "hen" leave a single line in the log.
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(library->getAtlas()->getTexture("hen"), EmbedManager::getMissingTexture());
    }
    EXPECT_EQ(EmbedManager::getTexture("cow"), EmbedManager::getMissingTexture());
    EXPECT_EQ(log.takeErrors(), "Texture hen not found \nTexture cow not found \n");
}

TEST_F(AssetsLibraryTest, aSkeletonWithAnIncompletePageIsRefused) {
    // A page needs a picture and its description. The first case has neither, the second lacks
    // texture.amf3, and the third has texture2.amf3 without a picture. The file counts 1, 2 and 4
    // tell which case failed.
    const Files cases[] = {
        {{"skeleton.amf3", ""}},
        {{"skeleton.amf3", ""}, {"texture.png", png(2)}},
        {{"skeleton.amf3", ""}, {"texture.png", png(2)}, {"texture.amf3", ""}, {"texture2.amf3", ""}},
    };
    for (const Files& files : cases) {
        EXPECT_THROW(load(files), std::runtime_error) << files.size();
    }
}

TEST_F(AssetsLibraryTest, aDownloadWithAFlippedBitIsNotKeptAndThePackedCopyIsUsed) {
    // The packed copy is 5 wide and the server's is 9, so the width below tells which one was
    // used.
    pack("a.zip", zipOf({{"ui.png", png(5)}}), "1");
    std::string damaged = zipOf({{"ui.png", png(9)}});
    // The entry's header takes 30 bytes and its name 6, so byte 50 lies beyond both, and the
    // length stays the same.
    damaged[50] ^= 1;  // within the picture
    server.files["a.zip?v=2"] = damaged;
    // Has to follow pack, because it writes the index, and precede setCurrentVersions, because it
    // creates the config.
    start();
    setCurrentVersions({{"a.zip", "2"}});
    loader->addLib("a.zip", "lib", make<GraphicsFactoryDecoder>(), SourceFlag::NetworkCheckVersion);
    ASSERT_TRUE(waitForLoader());
    // The damaged download is not asked for a second time.
    EXPECT_THAT(server.takeRequests(), ElementsAre("a.zip?v=2"));
    EXPECT_EQ(AssetManager::getByName("lib")->getTexture("ui")->width(), 5);
    EXPECT_FALSE(loader->localLoader().hasLib("a.zip"));
}

}  // namespace
}  // namespace game::assets
