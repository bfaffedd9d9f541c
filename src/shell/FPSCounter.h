#pragma once

#include "platform/context/AppContext.h"
#include "platform/tween/IAnimatable.h"

namespace game::shell {

/// Counts frames and seconds: during the player's play, and during the automatic play at the end of a level. The
/// averages begin at 60.
class FPSCounter : public Object, public tween::IAnimatable {
public:
    /// The running game's instance.
    static FPSCounter& getInstance() { return context::AppContext::get<FPSCounter>(); }

    void start();
    /// Begins both averages anew. The player plays again.
    void reset();

    int fps() const { return _fps; }  ///< the last frame's rate; 0 if it took no time
    int avgFps() const { return _played.fps(); }
    int seconds() const { return static_cast<int>(_played.seconds); }

    void setAutoPlay(bool value) { _autoPlay = value; }
    int autoPlayFps() const { return _autoPlayed.fps(); }
    int autoPlaySeconds() const { return static_cast<int>(_autoPlayed.seconds); }

    void advanceTime(float delta) override;

private:
    struct Count {
        int frames = 60;
        float seconds = 1;

        int fps() const { return static_cast<int>(static_cast<float>(frames) / seconds); }
    };

    Count _played;
    Count _autoPlayed;
    int _fps = 60;
    bool _autoPlay = false;
};

}  // namespace game::shell
