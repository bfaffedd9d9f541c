#include "assets/DovizudivCoreLoader.h"
#include "platform/context/Context.h"
#include "platform/engine/Resources.h"
#include "services/text/T.h"
#include "tests/assets/AssetsTest.h"

namespace game::assets {
namespace {

using testing::HasSubstr;

/// A game without a network and with the content that everybody has.
class CoreLoaderTest : public testing::Test {
protected:
    CoreLoaderTest() {
        config = player.context().add<TestConfig, ResourcesConfig>(
            Value::map({{"version", "1"}, {"resources", "http://127.0.0.1:1/"}, {"lang", "ru"}}));
        loader = player.context().add<DovizudivCoreLoader, CoreLoader, CoreLoaderBase>();
    }

    bool waitForLoader() {
        return player.waitFor([&] { return loader->loader()->isFinished(); }, 3);
    }

    test::LogLines log;
    test::Player player;
    Ref<TestConfig> config;
    Ref<DovizudivCoreLoader> loader;
};

TEST_F(CoreLoaderTest, startsWithoutANetwork) {
    loader->loadVersions();
    ASSERT_TRUE(waitForLoader());
    EXPECT_TRUE(config->versionsFactory.hasStaticFile("sceneryLibs/common.zip"));

    EXPECT_TRUE(loader->isNeedLoadLanguage());
    loader->loadLanguage();
    loader->loadCommonData();
    loader->loadFieldSound();
    ASSERT_TRUE(waitForLoader());
    EXPECT_TRUE(loader->commonCoreReady());
    EXPECT_TRUE(loader->levelSoundReady());
    EXPECT_FALSE(loader->mapSoundReady());
    EXPECT_FALSE(loader->isNeedLoadLanguage());
    EXPECT_EQ(services::T::domainText("connectDialog", "game_name"), "Ферма Рози");
    EXPECT_NE(AssetManager::getByName("UI_ATLAS")->getAtlas()->getTexture("Plate", true), nullptr);
    EXPECT_NE(loader->getSound("click"), nullptr);
    EXPECT_EQ(loader->getSound("music"), nullptr);

    loader->unloadFieldSound();
    EXPECT_FALSE(loader->levelSoundReady());
    EXPECT_EQ(loader->getSound("12_swap"), nullptr);
}

struct Ear : Object {
    void hear() { heard = true; }
    bool heard = false;
};

TEST_F(CoreLoaderTest, loadsMusicForTheSoundManager) {
    loader->loadVersions();
    const auto ear = make<Ear>();
    for (const char* id : {"music", "none"}) {
        ear->heard = false;
        loader->loadMusic(id, {ear.get(), &Ear::hear});
        EXPECT_TRUE(player.waitFor([&] { return ear->heard; }));
    }
    EXPECT_GT(loader->getSound("music")->soundLength(), 10);
    EXPECT_EQ(loader->getSound("none"), nullptr);
    loader->unloadMusic("music");
    EXPECT_EQ(loader->getSound("music"), nullptr);
}

TEST_F(CoreLoaderTest, loadsTheLevelsOfALocationOnce) {
    const std::string archive = "locations_zip/location_1.zip";
    loader->loadVersions();
    EXPECT_TRUE(loader->loadLocationLevels(archive));
    ASSERT_TRUE(waitForLoader());
    EXPECT_FALSE(loader->loadLocationLevels(archive));
    EXPECT_TRUE(AssetManager::getAssetByName(archive)->hasFile("level_1_ab0.xml"));
}

TEST_F(CoreLoaderTest, knowsWhereThingsAre) {
    EXPECT_EQ(loader->getLibraryUrl("UI_ATLAS"), "sceneryLibs/uiAtlas.zip");
    EXPECT_EQ(loader->getLibraryUrl("a/path.zip"), "a/path.zip");
    config->mobile = false;
    EXPECT_THAT((CoreLoadLibrary{"a{postfix}.zip", true}.url()), testing::MatchesRegex("a_(dxt|etc|pvr).zip"));
    EXPECT_EQ((CoreLoadLibrary{"a{postfix}.zip"}.url()), "a.zip");

    EXPECT_EQ(DovizudivCoreLoader::getEntityIcon("resource", "egg", 1), "metaGame/icons/resources/small/egg.png");
    EXPECT_EQ(DovizudivCoreLoader::getEntityIcon("resource", "egg", 3), "metaGame/icons/resources/egg.png");
    EXPECT_EQ(DovizudivCoreLoader::getEntityIcon("house", "mill", 1), "metaGame/icons/mill.png");
}

}  // namespace
}  // namespace game::assets
