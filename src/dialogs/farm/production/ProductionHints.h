#pragma once

#include "platform/context/AppContext.h"

namespace game::dialogs {

/// What the player has done or has been shown in this run of the game, and so needs no further hint about.
struct ProductionHints : Object {
    static constexpr int SHOWS_PER_DIALOG = 3;

    static ProductionHints& getInstance() { return context::AppContext::getOrAdd<ProductionHints>(); }

    bool userKnowsHowToMakeOrder = false;
    bool userKnowsHowToBuySlot = false;
    bool userKnowsHowToFeed = false;
};

}  // namespace game::dialogs
