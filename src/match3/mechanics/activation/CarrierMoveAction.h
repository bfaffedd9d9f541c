#pragma once

#include "match3/timeline/FallStonesSetLockAction.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

/// Shows a move of conveyors or platforms, which the board has made already. From the moment when it is queued until
/// the move has been seen, no stone falls or matches.
///
/// The view action says when: it starts after its OFFSET, lasts getDuration(), and stones wait for its PAUSE more.
/// Its End is shown before they go on, so that the picture is never late, whatever the frame rate.
template <class ViewAction>
class CarrierMoveAction : public BaseAction {
public:
    explicit CarrierMoveAction(ViewAction view) : _view(std::move(view)) {}

    float offset() const override { return ViewAction::OFFSET; }
    void added() override { factory->timeline->addAction(make<FallStonesSetLockAction>(true), 0); }

    void execute() override {
        GameTimeline& timeline = *factory->timeline;
        const float end = _view.getDuration() + ViewAction::PAUSE;
        timeline.show(_view);
        timeline.show(typename ViewAction::End{}, _view.getDuration());
        timeline.addAction(make<ResetFallDirectionsCacheAction>(), end);
        timeline.addAction(make<FallStonesSetLockAction>(false), end);
    }

private:
    ViewAction _view;
};

}  // namespace game::match3
