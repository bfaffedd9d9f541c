#pragma once

#include <optional>

#include "screens/map/hero/MainCharacterMotionClip.h"
#include "screens/map/location/Location.h"

namespace game::screens {

/// The heroine on the map. She stands at the checkpoint of the player's current level, walks there when the player has
/// advanced since the last visit of the map, and now and then does something to pass the time.
class MainCharacterLayer : public display::Sprite, public tween::IAnimatable {
public:
    void dispose() override;

    /// The layer and the location's art must both be in the scroll content. Art without a checkpoint gets no heroine.
    void initialize(const Location& location);
    void resize();
    /// Null without a heroine.
    MainCharacterMotionClip* characterClip() const { return _characterClip.get(); }

    void advanceTime(float time) override;

private:
    std::optional<Point> getPointByCheckpointIndex(const Location& location, int level) const;

    Ref<MainCharacterMotionClip> _characterClip;
    double _timeAdvancedTotal = 0;
    double _timeToIdle = 0;  // when the next idle is due; 0 before the first frame
};

}  // namespace game::screens
