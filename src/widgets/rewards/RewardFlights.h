#pragma once

#include <vector>

#include "display/tree/Sprite.h"
#include "widgets/rewards/RewardAnimationData.h"
#include "widgets/rewards/RewardEffectsSettings.h"

namespace game::widgets {

/// The icons of rewards that are in the air, each reward's last one with a trail of sparks.
class RewardFlights : public display::Sprite {
public:
    /// A point in this sprite, and the height that an icon has there.
    struct End {
        Point point;
        float height;
    };
    /// Seconds from the launch.
    struct Times {
        double lastIconLeft;
        double trailEnded;
    };

    /// Sends up to five icons on a curve, the first after `delay` seconds. `onLanded` is called for each of them.
    Times launch(const RewardAnimationData& reward, End from, End to, double delay,
                 const RewardEffectsSettings& settings, const Delegate<void()>& onLanded);

    /// Also counts those that wait for their start.
    bool hasIcons() const { return _icons > 0; }
    /// Removes everything, without sounds and callbacks.
    void clear();
    void dispose() override;

private:
    struct Course;

    tween::Tween fly(const Ref<DisplayObject>& object, const Course& course, double delay, float endScale, bool turns);
    void launchTrail(const Course& course, float iconWidth);

    std::vector<tween::Tween> _tweens;
    int _icons = 0;
};

}  // namespace game::widgets
