#pragma once

#include "animation/SkeletalAnimationClip.h"
#include "flow/GameState.h"
#include "flow/views/ILoadView.h"

namespace game::flow {

/// Slides the old state out sideways and the new one in, with clouds over the joint. No switch uses it at present.
class DovizudivFromMapToLevelSlideLoadView : public ILoadView {
public:
    enum class Direction { RightToLeft, LeftToRight };

    DovizudivFromMapToLevelSlideLoadView(Direction direction, Ref<GameState> oldState, Ref<GameState> newState)
        : _direction(direction), _oldState(std::move(oldState)), _newState(std::move(newState)) {}

    void construct() override;
    void preStateView(const Done& onComplete) override;
    void killView() override;

    float tweenProgress() const { return _tweenProgress; }
    void setTweenProgress(float progress);

private:
    void removeJoint();

    Direction _direction;
    Ref<GameState> _oldState;
    Ref<GameState> _newState;
    Ref<animation::SkeletalAnimationClip> _joint;
    float _tweenProgress = 0;
};

}  // namespace game::flow
