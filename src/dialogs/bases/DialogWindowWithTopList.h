#pragma once

#include "ui/dialogs/DialogWindowScenery.h"

namespace game::dialogs {

class FriendsTopPanel;

/// The base of dialogs that have the friends' top beside them. The panel slides in after the dialog has opened, and
/// out again before it closes.
class DialogWindowWithTopList : public ui::DialogWindowScenery {
public:
    void dispose() override;

    /// The panel is a descendant of the dialog and stands at its resting place. It is invisible until it slides in.
    void setTopList(FriendsTopPanel* panel);
    void animateOpenFriendsPanel();
    /// Subclasses use it in place of close().
    void animateCloseFriendsPanel();

protected:
    /// The seconds that a subclass waits between its opening and animateOpenFriendsPanel().
    virtual double delayBeforeOpenFriendAnimation() const { return 0.2; }
    virtual void onAnimateOpenFriendsPanelCompleted();
    void onPositionUpdated() override;

    Ref<FriendsTopPanel> _topList;

private:
    tween::Tween slideTo(double x, double alpha);

    float _desiredXPosForTopList = 0;
    tween::Tween _openTween;
};

}  // namespace game::dialogs
