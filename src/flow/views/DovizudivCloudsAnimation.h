#pragma once

#include "animation/SkeletalAnimationClip.h"
#include "flow/start_screen/DovizudivProgressBar.h"
#include "platform/context/AppContext.h"
#include "platform/events/Event.h"

namespace game::flow {

/// The curtain of clouds that hides a switch, with a progress bar while it is closed. There is one in a run.
class DovizudivCloudsAnimation : public Object {
public:
    static DovizudivCloudsAnimation& getInstance() { return context::AppContext::getOrAdd<DovizudivCloudsAnimation>(); }
    /// Whether the curtain is closed or moving.
    static bool isShown();

    void construct() override;
    void dispose() override;

    /// Closes the curtain. If it is closed already the call comes back at once; if it is closing, when it has closed.
    void playAppear(const Delegate<void()>& onComplete);
    void playDisappear(const Delegate<void()>& onComplete);
    /// From 0 to 1.
    void setProgress(double progress) { _progressBar->setProgress(progress); }

private:
    enum class Phase { Open, Closing, Closed, Opening };

    void play(Phase phase, std::string_view animation);
    void onPlayed();
    void setPhase(Phase phase);
    void onResize(events::Event& /*event*/) { layOut(); }
    void layOut();

    Ref<animation::SkeletalAnimationClip> _back;
    Ref<DovizudivProgressBar> _progressBar;
    Delegate<void()> _onComplete;
    Phase _phase = Phase::Open;
};

}  // namespace game::flow
