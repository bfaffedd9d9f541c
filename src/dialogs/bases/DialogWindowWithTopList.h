#pragma once

#include "dialogs/bases/LevelKind.h"
#include "ui/dialogs/DialogWindowScenery.h"

namespace game::dialogs {

class FriendsTopPanel;

/// The base of dialogs that have the friends' top beside them. The panel slides in after the dialog has opened, and
/// out again before it closes.
class DialogWindowWithTopList : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void dispose() override;

    /// The panel is a descendant of the dialog and stands at its resting place. It is invisible until it slides in.
    void setTopList(FriendsTopPanel* panel);
    void animateOpenFriendsPanel();
    /// Subclasses use it in place of close().
    void animateCloseFriendsPanel();

protected:
    /// Adds the level's top, which slides in 0.2 s later. Does nothing in a template without "ContainerTopList".
    void addFriendsTop(LevelKind kind, int level);
    /// Whether the dialog closes, or will when the panel has slid out. Buttons and the Back key then do nothing.
    bool isLeaving() const { return _isLeaving || closed(); }
    void onPositionUpdated() override;

    Ref<FriendsTopPanel> _topList;

private:
    tween::Tween slideTo(double x, double alpha);

    DisplayObjectContainer* _containerTopList = nullptr;
    float _desiredXPosForTopList = 0;
    tween::Tween _openTween;
    bool _isLeaving = false;
};

}  // namespace game::dialogs
