#pragma once

#include <string>
#include <vector>

#include "platform/context/AppContext.h"
#include "platform/tween/IAnimatable.h"
#include "services/sound/ISoundLibrary.h"
#include "services/sound/SoundPlaybackTarn.h"

namespace game::services {

/// Plays sounds by their ids: effects, one piece of music at a time, and jingles, for which the music is turned down.
/// Keeps the player's two switches.
class SoundManager : public Object, public tween::IAnimatable {
public:
    using Callback = Delegate<void()>;

    struct Tuning {
        float musicVolume;  ///< also that of jingles
        float soundVolume;
        double musicFadeoutTime;  ///< seconds
    };
    static constexpr Tuning DOVIZUDIV{0.34F, 0.51F, 1};

    /// The library must outlive it. Those who test the game can have all that is played logged.
    /// Null while there is none.
    static SoundManager* getInstance() { return context::AppContext::find<SoundManager>(); }

    explicit SoundManager(ISoundLibrary& library, bool logSounds = false, const Tuning& tuning = DOVIZUDIV);

    /// Reads the switches. All is silent before.
    void init();

    /// With the next tick, and once however often it was asked for until then.
    void playSound(const std::string& id);
    /// Whether one of them is playing on its own. None ever is: sounds don't know.
    bool hasPlayingOneOfSoundsNow(const std::vector<std::string>& ids);

    /// Fades out what plays, if it is another; an empty id does only that. While music is off, it is remembered. With
    /// muteChange it starts again whatever plays.
    void playMusic(const std::string& id, bool muteChange = false, bool loop = true);
    /// The callback is told once the music can be played, or can't.
    void preloadMusic(const std::string& id, const Callback& callback);
    /// Gives its memory back, too.
    void stopMusic(const std::string& id, bool fade = false);

    /// Ends another jingle. The callback is told when the jingle's time is over, also if something else ended it
    /// before; at once where it can't be played.
    void playJingle(const std::string& id, const Callback& onComplete = {});
    void stopJingles();

    /// Fades the music that plays to this volume. What is played later has it from the start.
    void musicVolume(float value);
    void muteMusic();
    void unmuteMusic();

    /// The player's switches. They are saved.
    bool soundEnable() const { return _soundEnable; }
    void setSoundEnable(bool value);
    bool musicEnable() const { return _musicEnable; }
    void setMusicEnable(bool value);

    /// What sounds now, and how loud.
    const SoundPlaybackTarn& playback() const { return _playback; }

    void advanceTime(float time) override;

private:
    struct MusicInfo {
        std::string name;  // empty for none
        bool loop = true;
    };

    void tick();
    void playDueMusic();
    void endMusic(const std::string& id);
    void endJingle(int number, Callback onComplete);
    void resumeMusic();
    void updateTickListener();
    void saveSettings() const;
    void logSound(const std::string& text) const;

    ISoundLibrary& _library;
    Tuning _tuning;
    SoundPlaybackTarn _playback;
    bool _logSounds;
    bool _soundEnable = false;
    bool _musicEnable = false;

    std::vector<std::string> _playQueue;
    float _currentInterval;

    MusicInfo _lastMusic;
    bool _isMusicDue = false;
    bool _musicMuted = false;

    struct Jingle {
        std::string id;
        int number;
    };
    std::vector<Jingle> _jingles;
    int _lastJingle = 0;
    /// Nobody else has set the music's volume since a jingle turned it down.
    bool _isAllowJinglesChangeMusicVolume = false;
};

}  // namespace game::services
