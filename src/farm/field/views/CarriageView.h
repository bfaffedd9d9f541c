#pragma once

#include <vector>

#include "farm/field/views/AnimationClipObjectView.h"
#include "platform/base/Hold.h"
#include "platform/events/Event.h"

namespace game::shell {
class DialogEvent;
}

namespace game::farm {

/// Shows a delivery when the market's dialog closes after a sale: the goods of the last order drop into the carriage,
/// and it drives off. Touches and dialogs wait meanwhile; the first time also until it has gone.
class CarriageView : public AnimationClipObjectView {
public:
    using AnimationClipObjectView::AnimationClipObjectView;
    void construct() override;
    void dispose() override;

private:
    void sellCompletedHandler(events::Event& /*event*/) { _playActive = true; }
    void openDialogHandler(shell::DialogEvent& event);
    void closeDialogHandler(shell::DialogEvent& event);
    void startAnimation();
    void completeResourses();
    void playEmpty() { play("empty"); }
    void unlockGame();
    void removeAnimationFeel();

    std::vector<Hold> _listeners;
    std::vector<Hold> _locks;
    std::vector<Ref<display::DisplayObject>> _icons;
    bool _isFirstSell = true;
    /// A sale waits to be shown.
    bool _playActive = false;
};

}  // namespace game::farm
