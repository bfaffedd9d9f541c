#pragma once

#include "widgets/rewards/FireworksAnimation.h"

namespace game::screens {

/// The layer over a location's art in which fireworks celebrate its completion.
class LocationFireworks : public widgets::FireworksAnimation {
public:
    /// Starts seven fireworks, one after the other. The callback is called once, when none is playing for the first
    /// time; that may be before the last one has started.
    void playFireworks(Delegate<void()> callback);

private:
    void onBurntOut() { std::exchange(_callback, {})(); }

    Delegate<void()> _callback;
};

}  // namespace game::screens
