#pragma once

#include "animation/SkeletalAnimationClip.h"

namespace game::screens {

/// The gates that lead to a location's bonus location. They swing open the first time the map is shown after the bonus
/// location has become reachable in this run, and rest on every other visit.
class LocationBonusGatesController : public Object {
public:
    static constexpr std::string_view GATES_CLOSED = "locationAnimBonusClosed";

    LocationBonusGatesController(Ref<animation::SkeletalAnimationClip> animation, int locationId)
        : _animation(std::move(animation)), _locationID(locationId) {}
    void construct() override;

private:
    bool isOpen() const;
    void play(std::string_view state, int playTimes, Delegate<void()> onComplete = {});
    void startOpening();
    void finishOpening();

    Ref<animation::SkeletalAnimationClip> _animation;
    int _locationID;
};

}  // namespace game::screens
