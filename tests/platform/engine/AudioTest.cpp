/*
 * Checks decoding and playback with an audio object that the tests step by hand, so clips of half
 * a second can end without any waiting. A channel gets a clip and a delegate, audio.step moves the
 * time on, and Ear counts how often the delegate was called. The last test also asks SDL_mixer
 * itself what is playing.
 */
#include <SDL_mixer.h>
#include <gmock/gmock.h>

#include "platform/engine/Audio.h"
#include "tests/support/testData.h"

namespace game::engine {
namespace {

class Ear : public Object {
public:
    void hear() { ++ends; }
    Delegate<void()> ended() { return {this, &Ear::hear}; }

    int ends = 0;
};

class AudioTest : public testing::Test {
protected:
    static Ref<AudioClip> load(std::string_view name) { return AudioClip::decode(test::dataFile(name)); }

    Audio audio{false};
    Ref<AudioChannel> channel = audio.createChannel();
    Ref<Ear> ear = make<Ear>();
};

TEST_F(AudioTest, oggAndMp3ClipsKnowTheirLength) {
    EXPECT_NEAR(load("tone.ogg")->length(), 0.5, 0.01);
    EXPECT_NEAR(load("tone.mp3")->length(), 0.5, 0.2);  // MP3 files are padded
}

TEST_F(AudioTest, whatIsNoSoundIsRefused) {
    Bytes cut = test::dataFile("tone.ogg");
    cut.resize(100);
    for (const Bytes& bytes : {Bytes(), Bytes(500), cut}) {
        EXPECT_THROW(AudioClip::decode(bytes), std::runtime_error);
    }
}

TEST_F(AudioTest, oneShotsOverlapAndEachEndsInItsTime) {
    const Ref<AudioClip> clip = load("tone.ogg");
    channel->playOnce(clip, ear->ended());
    audio.step(0.3);
    channel->playOnce(clip, ear->ended());
    audio.step(0.3);
    // The clip lasts 0.5 s. At 0.6 s the first shot is over and the second, begun at 0.3 s, still
    // has 0.2 s to go; at 0.9 s both are over.
    EXPECT_EQ(ear->ends, 1);
    EXPECT_TRUE(channel->isPlaying());
    audio.step(0.3);
    EXPECT_EQ(ear->ends, 2);
    EXPECT_FALSE(channel->isPlaying());
}

TEST_F(AudioTest, musicGoesOnUntilItIsStopped) {
    channel->play(load("tone.mp3"), true, ear->ended());
    audio.step(100);
    EXPECT_TRUE(channel->isPlaying());
    channel->stop();
    audio.step(100);
    EXPECT_FALSE(channel->isPlaying());
    // Being stopped doesn't count as an end, so the delegate stays silent.
    EXPECT_EQ(ear->ends, 0);
}

TEST_F(AudioTest, clipsReachTheMixer) {
    const Ref<AudioClip> clip = load("tone.ogg");
    channel->setVolume(0.5F);
    channel->play(clip, true);
    // Steps of zero seconds let the mixer start without using up the clip.
    while (Mix_Playing(-1) == 0) {
        audio.step(0);
    }
    EXPECT_EQ(Mix_Volume(0, -1), MIX_MAX_VOLUME / 2);
    clip->dispose();
    EXPECT_EQ(Mix_Playing(-1), 0);
}

}  // namespace
}  // namespace game::engine
