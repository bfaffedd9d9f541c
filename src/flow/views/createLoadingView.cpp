#include "flow/views/createLoadingView.h"

#include <cstdlib>

#include "flow/ISlidingMap.h"
#include "flow/views/DovizudivNextMapStateLoadView.h"
#include "flow/views/plainLoadViews.h"

namespace game::flow {

namespace {

/// The number of the location that a map shows; none for other states.
std::optional<int> mapLocationOf(const GameState* state) {
    if (!dynamic_cast<const ISlidingMap*>(state) || !state->data().location) {
        return {};
    }
    return state->data().location->location;
}

}  // namespace

Ref<ILoadView> createLoadingView(bool isFirstLoad, const Ref<GameState>& oldState, const Ref<GameState>& newState) {
    if (isFirstLoad) {
        return make<FirstLoadView>();
    }
    const std::optional<int> from = mapLocationOf(oldState.get());
    const std::optional<int> to = mapLocationOf(newState.get());
    // If an abandoned load has left the curtain closed, only DovizudivGrassLoadView can open it.
    if (from && to && std::abs(*to - *from) == 1 && !DovizudivCloudsAnimation::isShown()) {
        return make<DovizudivNextMapStateLoadView>(oldState, newState);
    }
    return make<DovizudivGrassLoadView>();
}

}  // namespace game::flow
