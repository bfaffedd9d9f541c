// The first task of every load, and the two that can be the last.
#pragma once

#include "flow/loading/AbstractLoadTask.h"

namespace game::flow {

/// Waits until the load view covers the screen.
class LoadStart : public AbstractLoadTask {
    void loadInternal() override;
};

/// Hides the old state, makes the switch, and waits until the load view has gone.
class LoadFinish : public AbstractLoadTask {
    double percents() const override { return 0.01; }
    void loadInternal() override;
    void onOldStateHidden();
    void switchStates();
    void endView();
};

/// Switches to the game's first state, and removes the start screen.
class LoadFirstFinish : public AbstractLoadTask {
    void loadInternal() override;
    void switchStates();
};

}  // namespace game::flow
