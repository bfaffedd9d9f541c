#include "assets/decoders/SoundDecoder.h"
#include "platform/tween/Tweens.h"
#include "tests/assets/AssetsTest.h"
#include "tests/support/testData.h"

namespace game::assets {
namespace {

class SoundDecoderTest : public AssetsTest {
protected:
    SoundDecoderTest() {
        const Bytes tone = test::dataFile("tone.mp3");
        for (const char* name : {"sounds/click.mp3", "sounds/win.mp3", "music.mp3"}) {
            packed.write(name, tone);
        }
        packSeveral("sounds.zip", "sounds/", Value::map({{"click.mp3", "click"}, {"win.mp3", "win"}}));
        pack("music.mp3", asText(tone), "0");
        start();
        loader->addLib("sounds.zip", "sounds", sounds);
        EXPECT_TRUE(waitForLoader());
    }

    Ref<SoundDecoder> sounds = make<SoundDecoder>("mp3", SoundDecoder::SoundsByArchive{{"sounds", {"win", "none"}}});
};

TEST_F(SoundDecoderTest, keepsASoundWhileItIsUsed) {
    EXPECT_NE(AssetManager::getSound("win"), nullptr);
    EXPECT_EQ(AssetManager::getSound("click"), nullptr);
    sounds->useSound("none");
    sounds->useSound("click");
    const Ref<services::SoundExt> click = AssetManager::getSound("click");
    ASSERT_NE(click, nullptr);

    tween::Tweens::advance(200);
    sounds->useSound("click");
    tween::Tweens::advance(200);
    EXPECT_EQ(AssetManager::getSound("click"), click);
    tween::Tweens::advance(200);
    EXPECT_EQ(AssetManager::getSound("click"), nullptr);
    EXPECT_NE(AssetManager::getSound("win"), nullptr);

    // The sound is read from the archive again, so it is another object than the disposed one.
    sounds->useSound("click");
    ASSERT_NE(AssetManager::getSound("click"), nullptr);
    EXPECT_NE(AssetManager::getSound("click"), click);
}

TEST_F(SoundDecoderTest, forgetsAnArchive) {
    sounds->useSound("click");
    sounds->clearSoundLib("sounds");
    sounds->useSound("click");
    EXPECT_EQ(AssetManager::getSound("click"), nullptr);
    EXPECT_EQ(AssetManager::getSound("win"), nullptr);
}

TEST_F(SoundDecoderTest, musicCanBeLoadedAgain) {
    for (int time = 0; time < 2; ++time) {
        loader->addLib("music.mp3", "music", sounds);
        EXPECT_TRUE(waitForLoader());
        const Ref<services::SoundExt> music = AssetManager::getSound("music");
        ASSERT_NE(music, nullptr);
        EXPECT_GT(music->soundLength(), 0.1);
        sounds->clearSoundLib("music");
        EXPECT_EQ(AssetManager::getSound("music"), nullptr);
    }
}

TEST_F(SoundDecoderTest, musicThatWasDownloadedPlaysFromTheStore) {
    server.files["new.mp3?v=0"] = asText(test::dataFile("tone.mp3"));
    for (const size_t requests : {1, 0}) {
        start();
        loader->addLib("new.mp3", "new", sounds);
        EXPECT_TRUE(waitForLoader());
        EXPECT_NE(AssetManager::getSound("new"), nullptr);
        EXPECT_EQ(server.takeRequests().size(), requests);
        sounds->clearSoundLib("new");
    }
}

}  // namespace
}  // namespace game::assets
