#pragma once

#include "flow/GameState.h"
#include "flow/views/ILoadView.h"

namespace game::flow {

/// The start screen for the first load, a slide between neighbouring locations, and otherwise the curtain.
Ref<ILoadView> createLoadingView(bool isFirstLoad, const Ref<GameState>& oldState, const Ref<GameState>& newState);

}  // namespace game::flow
