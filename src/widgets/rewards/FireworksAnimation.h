#pragma once

#include "display/tree/Sprite.h"

namespace game::widgets {

struct FireworksVolley {
    int amount = 6;
    /// A rectangle on the stage. The fireworks stand in columns across it, the last on its right edge.
    Rectangle area;
    /// The width of a band in the middle that stays free, in the units of the FireworksAnimation.
    float centerEmptySize = 0;
};

/// A layer in which fireworks go off, one after the other.
class FireworksAnimation : public display::Sprite {
public:
    void dispose() override;

    /// The callback is called each time that none is burning, which may be before the last one has started.
    void startAnimation(FireworksVolley volley, Delegate<void()> callback = {});

private:
    void startOneFirework();
    void endFireworks();

    FireworksVolley _volley;
    Delegate<void()> _fireworksCallback;
    int _countFireworks = 0;  // now burning
};

}  // namespace game::widgets
