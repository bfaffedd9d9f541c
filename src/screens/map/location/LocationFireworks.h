#pragma once

#include "display/tree/Sprite.h"

namespace game::screens {

/// The layer over a location's art in which fireworks celebrate its completion.
class LocationFireworks : public display::Sprite {
public:
    void dispose() override;

    /// Starts seven fireworks, one after the other. The callback is called once, when none is playing for the first
    /// time; that may be before the last one has started.
    void playFireworks(Delegate<void()> callback);

private:
    void startOneFirework();
    void endFireworks();

    Delegate<void()> _callback;
    int _countFireworks = 0;  // now playing
};

}  // namespace game::screens
