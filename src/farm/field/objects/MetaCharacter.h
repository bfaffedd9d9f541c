#pragma once

#include <optional>

#include "farm/field/objects/MovableBase.h"

namespace game::farm {

/// A walker that faces its direction and plays "MoveStart", "Move", "MoveEnd" and "Idle" around a walk. Its view is an
/// AnimationClipObjectView; for scripted animations also an ICharacterView.
class MetaCharacter : public MovableBase {
public:
    explicit MetaCharacter(Ref<FarmBuilding> data);

    /// With a centre, taps only send it to cells within the radius. Both are in tiles.
    std::optional<Point> center;
    float radius = 0;
    bool inRadius(const RoadCell& cell) const;

    /// Dispatches ICharacterView::SCEN_ANIM_FINISHED afterwards. Returns false, and does nothing, if its view can't.
    bool playScenarioAnimation(const std::string& armature, const std::string& animationName, float xflip);
    bool isScenarioAnimationInProgress() const;
    /// Sets the clip's x scale, unless `xflip` is 0.
    void modifyClipScaleX(float xflip) const;
    /// Shows or hides the mark that it has something to say.
    virtual void emotionIndication(bool /*isShow*/) {}
    bool isIdle() const;
    virtual void playIdleAnimation();

protected:
    void initMoveAnimation(Point from, Point to) override;
    void endMoveAnimation() override;

private:
    void playMoveAnimation();
    void onScenAnimFinished(display::Event& event);

    bool _isMoving = false;
    Hold _scenarioAnimation;
};

}  // namespace game::farm
