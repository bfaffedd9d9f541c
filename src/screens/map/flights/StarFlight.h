#pragma once

#include <optional>

#include "platform/tween/Tween.h"
#include "player/user/LevelResultDO.h"
#include "screens/map/location/Location.h"

namespace game::screens {

/// One star that flies from the marker of the ended level to a counter in the map's menu, over all panels. The counter
/// leaves the gained stars out until the star has landed.
class StarFlight : public Object {
public:
    ~StarFlight() override { StarFlight::dispose(); }
    /// Removes a flying star. Its callback is never called.
    void dispose() override;

    /// Calls back when the star has landed; at once when the level has no marker or the star has nowhere to go.
    void playStarsAnimation(Delegate<void()> onComplete);

protected:
    StarFlight(const player::LevelResultDO& result, Ref<Location> location)
        : _result(result), _location(std::move(location)) {}

    /// The point on the stage to which the star flies; nothing if it has nowhere to go.
    virtual std::optional<Point> getStarsEndPoint() const = 0;
    /// Lets the counter show the gained stars.
    virtual void onStarLanded() = 0;

    const player::LevelResultDO& _result;
    Ref<Location> _location;

private:
    void onStarComplete();
    void completeAnimation();

    Ref<animation::SkeletalAnimationClip> _clip;
    tween::Tween _tween;
    Delegate<void()> _onComplete;
};

}  // namespace game::screens
