/*
 * Follows names in the AssetManager from registration to removal, for archives, libraries,
 * textures and plain objects. A library can be held by locks and by subscribers, while unlocking
 * one that has no lock gives it back at once. Tests that load from the game's content pack the
 * archive, call start, and then run the player until the library is ready.
 */
#include "assets/EmbedManager.h"
#include "assets/LoadedBytes.h"
#include "assets/libraries/AssetManager.h"
#include "assets/libraries/ZipAssetWrapper.h"
#include "tests/assets/AssetsTest.h"

namespace game::assets {
namespace {

class AssetManagerTest : public AssetsTest {
protected:
    static Ref<IAssetWrapper> emptyArchive() {
        const std::string zip = zipOf({{"a.txt", "a"}});
        const auto bytes = asBytes(zip);
        return make<ZipAssetWrapper>(make<LoadedBytes>(Bytes(bytes.begin(), bytes.end())));
    }
};

TEST_F(AssetManagerTest, theLastLockKeepsWhatHasTheName) {
    AssetManager::addAssets("x", emptyArchive());
    AssetManager::addAssetsFromAsset("x", emptyArchive());
    AssetManager::lockAsset("x");
    AssetManager::lockAsset("x");
    // The first unlock leaves one lock and returns false. The second takes the last one and
    // returns true; the archive goes with it, but the library of the same name stays.
    EXPECT_FALSE(AssetManager::unlockAsset("x"));
    EXPECT_TRUE(AssetManager::hasLocks("x"));
    EXPECT_TRUE(AssetManager::unlockAsset("x"));
    EXPECT_FALSE(AssetManager::hasLocks("x"));
    EXPECT_EQ(AssetManager::getAssetByName("x"), nullptr);
    EXPECT_NE(AssetManager::getByName("x"), nullptr);

    // A library that was never locked can be unlocked, too.
    EXPECT_TRUE(AssetManager::unlockAsset("x"));
    // With the archive gone, the unlock above reached the library. A name with nothing left still
    // gives true.
    EXPECT_EQ(AssetManager::getByName("x"), nullptr);
    EXPECT_TRUE(AssetManager::unlockAsset("x"));
}

TEST_F(AssetManagerTest, aTextureHasItsNameAlone) {
    const auto texture = EmbedManager::getMissingTexture();
    AssetManager::addTexture("x", texture);
    // A name stays taken until it is removed, even for the same texture.
    EXPECT_THROW(AssetManager::addTexture("x", texture), std::logic_error);
    AssetManager::lockAsset("x");
    // This drops the lock as well, with no unlock before it.
    AssetManager::removeTexture("x");
    EXPECT_FALSE(AssetManager::hasLocks("x"));
    EXPECT_EQ(AssetManager::getTexture("x"), nullptr);
}

class View : public Object, public IAssetsLibrarySubscriber {
public:
    // Keeps one entry for each call, so a repeated notice would show.
    void onAssetLibraryReady(const Ref<AssetsLibrary>& library) override { ready.push_back(library->name()); }
    std::vector<std::string> ready;
};

TEST_F(AssetManagerTest, loadsALibraryForThoseWhoAskForIt) {
    pack("farm/hen.zip", zipOf({{"a.txt", "a"}}), "0");
    start();
    const auto view = make<View>();
    const auto other = make<View>();
    const Ref<AssetsLibrary> library = AssetManager::getByName("hen", view, "farm/hen.zip");
    // The path lets the load begin, and the library is handed out before its content is there.
    // Later calls get the same object by name alone.
    EXPECT_FALSE(library->isReallyReady());
    EXPECT_EQ(AssetManager::getByName("hen", view), library);
    EXPECT_EQ(AssetManager::getByName("hen", other), library);
    EXPECT_NE(library->createSkeletalAnimationClip("hen"), nullptr);
    EXPECT_TRUE(player.waitFor([&] { return library->isReallyReady(); }));
    // view asked twice, but is told once.
    EXPECT_THAT(view->ready, testing::ElementsAre("hen"));
    EXPECT_THAT(other->ready, testing::ElementsAre("hen"));
    EXPECT_TRUE(AssetManager::getByName("hen")->hasFile("a.txt"));

    // Someone who never subscribed changes nothing. The empty name takes view off "hen" too, since
    // the library goes as soon as other leaves.
    AssetManager::unsubscribeLibrary("hen", make<View>().get());
    AssetManager::unsubscribeLibrary("", view.get());
    EXPECT_NE(AssetManager::getByName("hen"), nullptr);
    AssetManager::unsubscribeLibrary("hen", other.get());
    EXPECT_EQ(AssetManager::getByName("hen"), nullptr);
}

TEST_F(AssetManagerTest, aLockedLibraryOutlivesItsSubscribers) {
    pack("hen.zip", zipOf({{"a.txt", "a"}}), "0");
    start();
    const auto view = make<View>();
    const Ref<AssetsLibrary> library = AssetManager::getByName("hen.zip", view);
    EXPECT_TRUE(player.waitFor([&] { return library->isReallyReady(); }));
    // Has to come before the last subscriber leaves, or the library would be gone already.
    AssetManager::lockAsset("hen.zip");
    AssetManager::unsubscribeLibrary("hen.zip", view.get());
    EXPECT_NE(AssetManager::getByName("hen.zip"), nullptr);
    AssetManager::unlockAsset("hen.zip");
    EXPECT_EQ(AssetManager::getByName("hen.zip"), nullptr);
}

TEST_F(AssetManagerTest, loadsALibraryAgainThatWasGivenBack) {
    pack("hen.zip", zipOf({{"a.txt", "a"}}), "0");
    start();
    const auto view = make<View>();
    const Ref<AssetsLibrary> library = AssetManager::getByName("hen.zip", view);
    EXPECT_TRUE(player.waitFor([&] { return library->isReallyReady(); }));
    // No lock is held, so this gives the library back although view still subscribes. Asking again
    // starts a second load, and view is told of both.
    AssetManager::unlockAsset("hen.zip");
    EXPECT_FALSE(AssetManager::getByName("hen.zip", view)->isReallyReady());
    EXPECT_TRUE(player.waitFor([&] { return library->isReallyReady(); }));
    EXPECT_EQ(view->ready.size(), 2U);
}

TEST(AssetManager, whatOutlivesTheGameCanStillBeGivenBack) {
    const test::LogLines quiet;
    const auto view = make<View>();
    const auto library = make<AssetsLibrary>("hen");
    // Declared outside the block so that it outlives the player and is released after it.
    Hold lock;
    {
        const test::Player game;
        lock = AssetManager::hold("hen");
        AssetManager::addObject("egg", 1);
    }
    EXPECT_FALSE(AssetManager::hasLocks("hen"));
    lock.release();
    library->dispose();
    AssetManager::unsubscribeLibrary("", view.get());
    AssetManager::removeTexture("hen");
    AssetManager::removeSound("cluck");

    const test::Player nextGame;
    // A new player starts without the locks and objects of the one before.
    EXPECT_FALSE(AssetManager::hasLocks("hen"));
    EXPECT_TRUE(AssetManager::getObject("egg").isNull());
}

}  // namespace
}  // namespace game::assets
