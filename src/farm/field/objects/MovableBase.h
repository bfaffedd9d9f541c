#pragma once

#include <vector>

#include "animation/SkeletalAnimationClip.h"
#include "farm/field/objects/BuildingBase.h"
#include "farm/model/roads/RoadGraph.h"
#include "platform/tween/IAnimatable.h"

namespace game::farm {

/// An object that walks along road cells at a constant speed, and stops before a cell that a blocker covers.
class MovableBase : public BuildingBase, public tween::IAnimatable {
public:
    using BuildingBase::BuildingBase;
    void dispose() override;

    /// Ignored during a walk, unless `immidiately` is set. The path doesn't contain the cell where the object stands.
    void initMove(const std::vector<const RoadCell*>& path, bool immidiately);
    /// Ends a walk.
    void jumpTo(float toIsoX, float toIsoY, float toIsoZ);
    bool isMovingInProgress() const { return _isMovingInProgress; }

    /// Null where its armature is missing.
    animation::SkeletalAnimationClip* getClip() const;

    void advanceTime(float seconds) override;

protected:
    // Overrides of these two call the base. A step leads from one cell to the next, and begins with the first call.
    virtual void initMoveAnimation(Point from, Point to);
    virtual void endMoveAnimation();
    virtual void onIsoPositionChanged() {}

    /// The x scale of a clip that walks this way: -1 towards the left of the screen, else 1.
    static float facing(Point from, Point to);

    /// Tiles a second.
    float _speed = 1;

private:
    void beginStep();
    void endWalk();
    void moveTo(Point iso);

    std::vector<Point> _movePath;
    size_t _movePathIndex = 0;
    bool _isMovingInProgress = false;
};

}  // namespace game::farm
