#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/context/AppContext.h"
#include "platform/tween/IAnimatable.h"
#include "services/sound/ISoundLibrary.h"
#include "services/sound/SoundPlaybackTarn.h"

namespace game::services {

/// Plays sounds by their ids: effects, one piece of music at a time, and jingles, for which the music is turned down.
/// Stores the player's on/off settings for sound and music.
class SoundManager : public Object, public tween::IAnimatable {
public:
    using Callback = Delegate<void()>;

    struct Tuning {
        float musicVolume;  ///< also the volume of jingles
        float soundVolume;
        double musicFadeoutTime;  ///< seconds
    };
    static constexpr Tuning DOVIZUDIV{0.34F, 0.51F, 1};

    /// Null while there is none.
    static SoundManager* getInstance() { return context::AppContext::find<SoundManager>(); }

    /// The library must outlive the manager. With `logSounds`, every sound that is played is logged, for testers.
    explicit SoundManager(ISoundLibrary& library, bool logSounds = false, const Tuning& tuning = DOVIZUDIV);

    /// Reads the saved on/off settings. Nothing plays before this.
    void init();

    /// Plays the sound in the next tick, once, however often it is requested until then. A sound that began less than
    /// 0.15 s ago isn't played again.
    void playSound(const std::string& id);
    /// Whether one of these sounds is playing. Always false, because SoundExt::isPlaying() is.
    bool hasPlayingOneOfSoundsNow(const std::vector<std::string>& ids);

    /// Fades out the current music if it is another track; an empty id does only that. While music is off, the id is
    /// remembered. With `muteChange` the track restarts whatever is playing.
    void playMusic(const std::string& id, bool muteChange = false, bool loop = true);
    /// The callback is called once the music is ready or has failed to load.
    void preloadMusic(const std::string& id, const Callback& callback);
    /// Also frees the music's memory. The same track can be started again at any time.
    void stopMusic(const std::string& id, bool fade = false);

    /// Fades out any other jingle. The callback is called when the jingle's duration has passed, even if it was stopped
    /// earlier; at once if it can't be played.
    void playJingle(const std::string& id, const Callback& onComplete = {});
    void stopJingles();

    /// Fades the current music to this volume. Later music starts at it.
    void musicVolume(float value);
    void muteMusic();
    void unmuteMusic();

    /// The player's on/off settings, which are saved.
    bool soundEnable() const { return _soundEnable; }
    void setSoundEnable(bool value);
    bool musicEnable() const { return _musicEnable; }
    void setMusicEnable(bool value);

    /// The channels that are playing, with their volumes.
    const SoundPlaybackTarn& playback() const { return _playback; }

    void advanceTime(float time) override;

private:
    struct MusicInfo {
        std::string name;  // empty for none
        bool loop = true;
    };

    void tick();
    void playDueMusic();
    void fadeOut(const std::string& id, double seconds);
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
    std::map<std::string, double> _begun;  // when each sound began the last time, by `_time`
    double _time = 0;                      // seconds; stands still while sounds are off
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
