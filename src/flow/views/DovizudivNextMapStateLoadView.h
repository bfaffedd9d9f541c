#pragma once

#include <vector>

#include "flow/GameState.h"
#include "flow/views/ILoadView.h"
#include "platform/tween/Tween.h"

namespace game::flow {

/// Slides from the map of one location to that of its neighbour, past a band of clouds. Both states are ISlidingMaps.
class DovizudivNextMapStateLoadView : public ILoadView {
public:
    DovizudivNextMapStateLoadView(Ref<GameState> oldState, Ref<GameState> newState)
        : _oldMapState(std::move(oldState)), _newMapState(std::move(newState)) {}

    void preStateView(const Done& onComplete) override;

private:
    Ref<GameState> _oldMapState;
    Ref<GameState> _newMapState;
};

}  // namespace game::flow
