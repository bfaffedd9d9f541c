// The load views that need no state.
#pragma once

#include "flow/views/DovizudivCloudsAnimation.h"
#include "flow/views/ILoadView.h"
#include "platform/base/Hold.h"

namespace game::flow {

/// Continues the progress bar of the start screen.
class FirstLoadView : public ILoadView {
public:
    void updateProgress(int percent) override;
};

/// Closes the curtain over the screen. Dialogs wait meanwhile, unless they are forced. When the load is abandoned the
/// curtain stays as it is, for the next one.
class DovizudivGrassLoadView : public ILoadView {
public:
    void startView(const Done& onComplete) override;
    void updateProgress(int percent) override;
    void endView(const Done& onComplete) override;

private:
    Hold _dialogsWait;
};

/// Shows the wait screen.
class DovizudivDefaultLoadView : public ILoadView {
public:
    void construct() override;
    void endView(const Done& onComplete) override;
    void killView() override { _waitScreen.release(); }

private:
    Hold _waitScreen;
};

}  // namespace game::flow
