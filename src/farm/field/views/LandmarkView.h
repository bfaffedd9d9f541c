#pragma once

#include "farm/field/views/DiderDependedView.h"
#include "farm/model/config/BuildingDO.h"

namespace game::farm {

/// Which building a piece of scenery follows, and how.
struct Landmark {
    const char* targetTag;
    /// The animation for a level of that building.
    std::string (*selectFrame)(const BuildingDO& own, int level);
    /// Whether a change begins with the animation NAME_create.
    bool playsCreation = false;
    /// Whether the piece becomes clickable with its target's arrival.
    bool takesTapsForTarget = false;
};

class LandmarkView : public DiderDependedView {
public:
    LandmarkView(BuildingBase& building, const Landmark& landmark)
        : DiderDependedView(building, landmark.targetTag), _landmark(landmark) {}

private:
    std::string getInitAnimName() const override;
    bool playCreateAnim() const override { return _landmark.playsCreation && DiderDependedView::playCreateAnim(); }
    void targetChanged(BuildingBase* target) override;

    const Landmark& _landmark;
    std::string _lastFrame;
};

}  // namespace game::farm
