/*
 * Plays sound chunks on SDL_mixer's channels through one shared object. The first call of shared()
 * opens the device, or SDL's dummy driver if that fails, so callers need no special case for a
 * machine without sound. play() hands out a channel number, which the volume, query and stop calls
 * then take.
 */
#include "platform/engine/Mixer.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <dlfcn.h>

#include <cmath>

#include "platform/base/Log.h"

namespace game::engine {

namespace {

constexpr int VOICES = 64;
constexpr int RATE = 44100;
constexpr int BUFFERED_SAMPLES = 1024;

void ignore(const char*, int, const char*, int, const char*, ...) {}

/// ALSA would write a dozen lines of its own about a machine without a sound card.
void quietAlsa() {
    using Handler = void (*)(const char*, int, const char*, int, const char*, ...);
    using SetHandler = int (*)(Handler);
    // Looked up at run time, so the program needn't link to ALSA; where the library isn't loaded,
    // nothing is done.
    if (const auto set = reinterpret_cast<SetHandler>(dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler"))) {
        set(ignore);
    }
}

bool openDevice() {
    return Mix_OpenAudioDevice(RATE, MIX_DEFAULT_FORMAT, MIX_DEFAULT_CHANNELS, BUFFERED_SAMPLES, nullptr,
                               SDL_AUDIO_ALLOW_ANY_CHANGE) == 0;
}

}  // namespace

Mixer& Mixer::shared() {
    static Mixer mixer;
    return mixer;
}

Mixer::Mixer() {
    quietAlsa();
    if (!openDevice()) {
        log::warning("no sound device, so the game goes on in silence: {}", Mix_GetError());
        // SDL picks its driver when the audio subsystem starts, so it is shut down here for the
        // hint to count when the device is opened again.
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
        openDevice();
    }
    Mix_Init(MIX_INIT_OGG | MIX_INIT_MP3);
    Mix_AllocateChannels(VOICES);
}

Mixer::~Mixer() {
    // Members are destroyed only after this body, which would be too late: the device would be
    // closed already.
    _work.clear();
    Mix_CloseAudio();
    Mix_Quit();
}

int Mixer::play(Mix_Chunk* chunk, bool loop, float volume) {
    const int channel = Mix_PlayChannel(-1, chunk, loop ? -1 : 0);
    // SDL_mixer takes channel -1 as all channels, so a failed play must not reach setVolume(). A
    // channel also keeps the volume of its last sound, hence the new one each time.
    if (channel >= 0) {
        setVolume(channel, volume);
    }
    return channel;
}

void Mixer::setVolume(int channel, float volume) {
    // Maps 0 to 1 onto 0 to 128, rounded to the nearest step: 0.7 gives 89.6 and so 90.
    Mix_Volume(channel, static_cast<int>(std::lround(volume * MIX_MAX_VOLUME)));
}

bool Mixer::isPlaying(int channel) const {
    return Mix_Playing(channel);
}

void Mixer::stop(int channel) {
    Mix_HaltChannel(channel);
}

void Mixer::stopAll(const Mix_Chunk* chunk) {
    for (int channel = 0; channel < VOICES; ++channel) {
        // A channel still names its last chunk after that has ended, so the chunk alone doesn't
        // tell that it is playing.
        if (isPlaying(channel) && Mix_GetChunk(channel) == chunk) {
            stop(channel);
        }
    }
}

void Mixer::setMuted(bool muted) {
    Mix_MasterVolume(muted ? 0 : MIX_MAX_VOLUME);
}

void Mixer::outlive(Work<void> work) {
    // Finished work is dropped at each call, so the list doesn't grow with every sound.
    std::erase_if(_work, [](const Work<void>& each) { return each.isReady(); });
    _work.push_back(std::move(work));
}

}  // namespace game::engine
