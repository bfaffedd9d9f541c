#pragma once

#include "platform/context/AppContext.h"
#include "platform/tween/IAnimatable.h"

namespace game::shell {

/// Counts frames and seconds: of what the player plays, and of what plays by itself at the end of a level. The averages
/// begin at 60.
class FPSCounter : public Object, public tween::IAnimatable {
public:
    /// The one of the running game.
    static FPSCounter& getInstance() { return context::AppContext::get<FPSCounter>(); }

    void start();

    int fps() const { return _fps; }  ///< of the last frame; 0 where it took no time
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
