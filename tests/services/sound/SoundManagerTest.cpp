#include <gmock/gmock.h>

#include "display/tree/Scenery.h"
#include "display/tree/Sprite.h"
#include "services/sound/SoundManager.h"
#include "services/sound/Sounds.h"
#include "services/storage/LocalData.h"
#include "tests/support/LogLines.h"
#include "tests/support/Player.h"
#include "tests/support/silence.h"

namespace game::services {

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// A sound library with the sounds that a test puts in. It has any music as soon as that is loaded.
class Library : public ISoundLibrary {
public:
    void useSound(const std::string& id) override { used.push_back(id); }
    Ref<SoundExt> getSound(const std::string& id) override {
        taken.push_back(id);
        const auto sound = sounds.find(id);
        return sound == sounds.end() ? nullptr : sound->second;
    }
    // Keeps the callback instead of calling it, so that the test decides when loading ends.
    void loadMusic(const std::string& id, Delegate<void()> loaded) override { loading.emplace_back(id, loaded); }
    void unloadMusic(const std::string& id) override { unloaded.push_back(id); }

    void add(const std::string& id, double seconds) {
        sounds[id] = make<SoundExt>(engine::AudioClip::decode(test::silence(seconds)));
    }
    void finishLoading() {
        // The list is emptied before the callbacks run. One that asks for more music then adds to
        // the new list, not to the one being walked through.
        for (const auto& [id, loaded] : std::exchange(loading, {})) {
            add(id, 1);
            loaded();
        }
    }

    std::map<std::string, Ref<SoundExt>> sounds;
    std::vector<std::pair<std::string, Delegate<void()>>> loading;
    std::vector<std::string> used;
    std::vector<std::string> taken;
    std::vector<std::string> unloaded;
};

struct Ear : Object {
    void hear() { ++heard; }
    int heard = 0;
};

}  // namespace

class SoundManagerTest : public testing::Test {
protected:
    // Before init() sound counts as switched off, so the tests couldn't hear anything without it.
    SoundManagerTest() { manager->init(); }

    /// The volume of a piece of music or a jingle; nothing if it doesn't play.
    std::optional<float> volumeOf(const std::string& id) {
        // A track faded down to 0 still plays and gives 0, which differs from the nothing of a
        // stopped or absent one.
        const engine::AudioChannel* channel = manager->playback().track(id);
        return channel && channel->isPlaying() ? std::optional(channel->volume()) : std::nullopt;
    }

    void playMusic(const std::string& id) {
        manager->playMusic(id);
        // If the manager asked for no loading, this does nothing.
        library.finishLoading();
    }

    // The full volume of music and jingles alike.
    static constexpr float MUSIC = 0.34F;
    static constexpr std::nullopt_t NOTHING = std::nullopt;

    const test::LogLines quiet;
    test::Player player;
    Ref<display::Scenery> scenery = make<display::Scenery>(make<display::Sprite>());
    // Declared before the manager, which calls into it: members are destroyed in reverse order.
    Library library;
    Ref<SoundManager> manager = make<SoundManager>(library);
    Ref<Ear> ear = make<Ear>();
    const SoundManager::Callback ended{ear.get(), &Ear::hear};
};

TEST_F(SoundManagerTest, playsAnEffectOnceATick) {
    library.add("click", 1);
    manager->playSound("click");
    manager->playSound("missing");
    manager->playSound("click");
    // playSound() only notes the request; the effect starts with a later tick.
    EXPECT_FALSE(manager->playback().effects().isPlaying());
    player.seconds(0.1);
    EXPECT_TRUE(manager->playback().effects().isPlaying());
    // The library hears of each request at once, but the second click of the same tick isn't
    // taken.
    EXPECT_THAT(library.used, ElementsAre("click", "missing", "click"));
    EXPECT_THAT(library.taken, ElementsAre("click", "missing"));
    player.seconds(0.2);

    manager->playSound("click");
    // The click before this stays waiting. The one after it isn't even reported to the library,
    // hence 4 uses and not 5.
    manager->setSoundEnable(false);
    manager->playSound("click");
    player.seconds(0.1);
    EXPECT_EQ(library.used.size(), 4u);
    EXPECT_EQ(library.taken.size(), 2u);
    manager->setSoundEnable(true);
    player.seconds(0.1);
    // With the sound on again the waiting click is taken at last.
    EXPECT_EQ(library.taken.size(), 3u);
}

TEST_F(SoundManagerTest, thinsOutTheSameSoundButNotACascadesNotes) {
    // Asks for one sound after another, 55 milliseconds apart, and leaves the sounds taken in the
    // library's list. The list is cleared first so that each burst is judged alone.
    const auto burstStones = [this](const std::vector<std::string>& ids) {
        library.taken.clear();
        for (const std::string& id : ids) {
            library.add(id, 1);
            manager->playSound(id);
            player.seconds(0.055);
        }
        player.seconds(0.2);
    };
    burstStones(std::vector<std::string>(9, "chime"));
    // Nine requests in 9 * 0.055 = 0.495 seconds yield three sounds.
    EXPECT_THAT(library.taken, ElementsAre("chime", "chime", "chime"));
    burstStones(Sounds::COMBINATIONS);
    // At the same pace none of the notes is dropped, and their order stays.
    EXPECT_EQ(library.taken, Sounds::COMBINATIONS);
}

TEST_F(SoundManagerTest, fadesFromOneMusicToTheNext) {
    playMusic("map");
    EXPECT_EQ(volumeOf("map"), MUSIC);
    manager->playMusic("map");
    // Music that already plays isn't loaded again.
    EXPECT_THAT(library.loading, IsEmpty());

    playMusic("field");
    player.seconds(0.5);
    // The new music starts at full volume while the old one fades for about a second: quieter
    // after 0.5 seconds, gone and unloaded after 1.1.
    EXPECT_LT(volumeOf("map"), MUSIC);
    EXPECT_EQ(volumeOf("field"), MUSIC);
    player.seconds(0.6);
    EXPECT_EQ(volumeOf("map"), NOTHING);
    EXPECT_THAT(library.unloaded, ElementsAre("map"));
}

TEST_F(SoundManagerTest, musicThatComesBackWhileItFadesStays) {
    playMusic("map");
    playMusic("field");
    player.seconds(0.5);
    // Comes in the middle of the fade, which must be given up. Otherwise the music would be
    // stopped and unloaded at its end, well within the 2 seconds that follow.
    playMusic("map");
    player.seconds(2);
    EXPECT_EQ(volumeOf("map"), MUSIC);
    EXPECT_THAT(library.unloaded, ElementsAre("field"));
}

TEST_F(SoundManagerTest, turnsMusicDownForAJingle) {
    playMusic("map");
    library.add("win", 3);
    manager->playJingle("win", ended);
    // Long enough for the music to fade to 0, while the jingle of 3 seconds still plays.
    player.seconds(1.1);
    EXPECT_EQ(volumeOf("map"), 0);
    EXPECT_EQ(volumeOf("win"), MUSIC);
    EXPECT_EQ(ear->heard, 0);
    // At 4.1 seconds the jingle has been over for about 1.1, enough for the music to return to its
    // full volume.
    player.seconds(3);
    EXPECT_EQ(volumeOf("map"), MUSIC);
    EXPECT_EQ(volumeOf("win"), NOTHING);
    EXPECT_EQ(ear->heard, 1);

    manager->playJingle("missing", ended);
    // A jingle that the library lacks reports its end at once, so whoever waits for it isn't
    // stuck.
    EXPECT_EQ(ear->heard, 2);
}

TEST_F(SoundManagerTest, aSecondJingleFadesOutTheFirst) {
    library.add("win", 3);
    library.add("star", 1);
    manager->playJingle("win", ended);
    manager->playJingle("star", ended);
    player.seconds(0.1);
    // This fade is much shorter than that of music: under way after 0.1 seconds and over by 0.3.
    EXPECT_GT(volumeOf("win"), 0);
    EXPECT_LT(volumeOf("win"), MUSIC);
    EXPECT_EQ(volumeOf("star"), MUSIC);
    player.seconds(0.2);
    EXPECT_EQ(volumeOf("win"), NOTHING);
    player.seconds(1.7);
    // At 2 seconds the end of "star" has been reported. That of "win" follows at its own length of
    // 3 seconds, before 3.1, though it fell silent long ago.
    EXPECT_EQ(ear->heard, 1);
    player.seconds(1.1);
    EXPECT_EQ(ear->heard, 2);
}

TEST_F(SoundManagerTest, musicMutedDuringAJingleStaysSilent) {
    playMusic("map");
    library.add("win", 1);
    manager->playJingle("win");
    // The end of the jingle would turn the music up again; muting has to prevail over that.
    manager->muteMusic();
    player.seconds(3);
    EXPECT_EQ(volumeOf("map"), 0);
    manager->unmuteMusic();
    player.seconds(1.1);
    EXPECT_EQ(volumeOf("map"), MUSIC);
}

TEST_F(SoundManagerTest, musicThatWasStoppedStaysSoAfterAJingle) {
    playMusic("field");
    library.add("win", 2);
    manager->stopMusic("field", true);
    // Starts right after the stop. Turning the music up again after the jingle must not revive a
    // track that was stopped.
    manager->playJingle("win");
    player.seconds(4);
    EXPECT_EQ(volumeOf("field"), NOTHING);
    EXPECT_THAT(library.unloaded, ElementsAre("field"));
}

TEST_F(SoundManagerTest, startsAStoppedMusicAgain) {
    playMusic("map");
    manager->stopMusic("map", true);
    player.seconds(0.5);
    playMusic("map");
    // Outlasts whatever the stop left running, so a late stop would show up as silence.
    player.seconds(2);
    EXPECT_EQ(volumeOf("map"), MUSIC);
}

TEST_F(SoundManagerTest, keepsThePlayersSwitches) {
    playMusic("map");
    manager->setMusicEnable(false);
    EXPECT_EQ(volumeOf("map"), NOTHING);
    // The stored number is the opposite of the switch: 1 stands for music that is off.
    EXPECT_EQ(LocalData::getInstance().getInt("music_toggle"), 1);

    // Shares the storage with the first manager and so acts as the next run. It knows the stored
    // switches only after init().
    const Ref<SoundManager> next = make<SoundManager>(library);
    EXPECT_FALSE(next->soundEnable());
    next->init();
    EXPECT_FALSE(next->musicEnable());
    EXPECT_TRUE(next->soundEnable());

    manager->setMusicEnable(true);
    // The music that was on before returns without another playMusic().
    EXPECT_EQ(volumeOf("map"), MUSIC);
}

}  // namespace game::services
