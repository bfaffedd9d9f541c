#include "services/sound/SoundManager.h"

#include <fmt/format.h>

#include "display/tree/Scenery.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "services/storage/LocalData.h"

namespace game::services {

namespace {

constexpr float TICK_INTERVAL = 0.05F;  // seconds
/// A line of stones bursts at 0.055 s each. With a sound for every one of them, it would drown the music.
constexpr double SHORTEST_REPEAT = 0.15;
constexpr double JINGLE_FADEOUT_TIME = 0.25;

}  // namespace

SoundManager::SoundManager(ISoundLibrary& library, bool logSounds, const Tuning& tuning)
    : _library(library),
      _tuning(tuning),
      _playback(tuning.musicVolume, tuning.soundVolume, tuning.musicVolume),
      _logSounds(logSounds),
      _currentInterval(TICK_INTERVAL) {}

void SoundManager::init() {
    const LocalData& stored = LocalData::getInstance();
    _musicEnable = stored.getInt(LocalDataConstants::MUSIC_TOGGLE) == 0;
    _soundEnable = stored.getInt(LocalDataConstants::SOUND_TOGGLE) == 0;
    updateTickListener();
}

void SoundManager::logSound(const std::string& text) const {
    if (_logSounds) {
        Cc::logch("Sound", text);
    }
}

// Effects

void SoundManager::playSound(const std::string& id) {
    if (!_soundEnable) {
        return;
    }
    _library.useSound(id);
    logSound("Play sound: " + id);
    if (std::ranges::find(_playQueue, id) == _playQueue.end()) {
        _playQueue.push_back(id);
    }
}

void SoundManager::advanceTime(float time) {
    _time += time;
    _currentInterval -= time;
    if (_currentInterval <= 0) {
        tick();
        _currentInterval = TICK_INTERVAL;
    }
}

void SoundManager::tick() {
    for (const std::string& id : _playQueue) {
        const auto begun = _begun.find(id);
        if (begun != _begun.end() && _time - begun->second < SHORTEST_REPEAT) {
            continue;
        }
        if (const Ref<SoundExt> sound = _library.getSound(id)) {
            _playback.playSound(*sound);
            _begun[id] = _time;
        } else if (_logSounds) {
            Cc::errorch("SoundManager", "Sound not found:", id);
        }
    }
    _playQueue.clear();
}

bool SoundManager::hasPlayingOneOfSoundsNow(const std::vector<std::string>& ids) {
    return std::ranges::any_of(ids, [this](const std::string& id) {
        const Ref<SoundExt> sound = _library.getSound(id);
        return sound && sound->isPlaying();
    });
}

// Music

void SoundManager::playMusic(const std::string& id, bool muteChange, bool loop) {
    if (!muteChange && !_lastMusic.name.empty()) {
        if (id == _lastMusic.name) {
            return;
        }
        stopMusic(_lastMusic.name, true);
    }
    _lastMusic = {id, loop};
    _isMusicDue = true;
    if (_musicEnable && !_lastMusic.name.empty()) {
        logSound("Play music: " + _lastMusic.name);
        preloadMusic(_lastMusic.name, {this, &SoundManager::playDueMusic});
    }
}

void SoundManager::preloadMusic(const std::string& id, const Callback& callback) {
    if (!_musicEnable || _library.getSound(id)) {
        callback();
        return;
    }
    logSound("Preload music: " + id);
    _library.loadMusic(id, callback);
}

void SoundManager::playDueMusic() {
    const Ref<SoundExt> sound = _library.getSound(_lastMusic.name);
    if (sound && _musicEnable && std::exchange(_isMusicDue, false)) {
        _playback.playMusic(*sound, _lastMusic.name, _lastMusic.loop);
    }
}

void SoundManager::stopMusic(const std::string& id, bool fade) {
    if (id.empty()) {
        return;
    }
    if (fade) {
        fadeOut(id, _tuning.musicFadeoutTime);
    } else {
        endMusic(id);
    }
    if (id == _lastMusic.name) {
        _lastMusic = {};
    }
}

void SoundManager::fadeOut(const std::string& id, double seconds) {
    _playback.fadeOut(id, seconds, Callback::closure(this, [this, id] { endMusic(id); }));
}

void SoundManager::endMusic(const std::string& id) {
    _playback.stop(id);
    _library.unloadMusic(id);
}

void SoundManager::musicVolume(float value) {
    _isAllowJinglesChangeMusicVolume = false;
    _playback.setMusicVolume(value);
    _playback.fade(_lastMusic.name, _tuning.musicFadeoutTime, value);
}

void SoundManager::muteMusic() {
    _musicMuted = true;
    musicVolume(0);
}

void SoundManager::unmuteMusic() {
    _musicMuted = false;
    musicVolume(_tuning.musicVolume);
}

// Jingles

void SoundManager::playJingle(const std::string& id, const Callback& onComplete) {
    Ref<SoundExt> sound;
    if (_musicEnable || _soundEnable) {
        _library.useSound(id);
        sound = _library.getSound(id);
    }
    if (!sound) {
        onComplete();
        return;
    }
    logSound("Play jingle: " + id + "Loaded: " + (sound->loaded ? "true" : "false"));
    stopJingles();
    musicVolume(0);
    _playback.playJingle(*sound, id);
    _jingles.push_back({id, ++_lastJingle});
    tween::Delayed::call(sound->soundLength(), this, &SoundManager::endJingle, _lastJingle, onComplete);
    _isAllowJinglesChangeMusicVolume = true;
}

void SoundManager::endJingle(int number, Callback onComplete) {
    std::erase_if(_jingles, [number](const Jingle& jingle) { return jingle.number == number; });
    resumeMusic();
    onComplete();
}

void SoundManager::stopJingles() {
    for (const Jingle& jingle : std::exchange(_jingles, {})) {
        fadeOut(jingle.id, JINGLE_FADEOUT_TIME);
        logSound("Stop jingle: " + jingle.id);
    }
    resumeMusic();
}

void SoundManager::resumeMusic() {
    if (!_jingles.empty()) {
        return;
    }
    const float volume = _musicMuted ? 0 : _tuning.musicVolume;
    logSound(fmt::format("Resume music: {}, volume: {}, allow: {}", _lastMusic.name, volume,
                         _isAllowJinglesChangeMusicVolume));
    if (_isAllowJinglesChangeMusicVolume) {
        musicVolume(volume);
    }
}

// The player's switches

void SoundManager::setSoundEnable(bool value) {
    if (_soundEnable == value) {
        return;
    }
    _soundEnable = value;
    if (!_soundEnable && !_musicEnable) {
        stopJingles();
    }
    saveSettings();
    updateTickListener();
}

void SoundManager::setMusicEnable(bool value) {
    if (_musicEnable == value) {
        return;
    }
    _musicEnable = value;
    if (_musicEnable) {
        playMusic(_lastMusic.name, true);
    } else if (!_lastMusic.name.empty()) {
        endMusic(_lastMusic.name);
    }
    if (!_soundEnable && !_musicEnable) {
        stopJingles();
    }
    saveSettings();
}

void SoundManager::saveSettings() const {
    LocalData& stored = LocalData::getInstance();
    stored.setInt(LocalDataConstants::MUSIC_TOGGLE, !_musicEnable);
    stored.setInt(LocalDataConstants::SOUND_TOGGLE, !_soundEnable);
}

void SoundManager::updateTickListener() {
    if (!_soundEnable) {
        leaveJuggler();
    } else if (display::Scenery::current) {
        display::Scenery::current->juggler.add(this);
    }
}

}  // namespace game::services
