#pragma once

#include "platform/base/Log.h"
#include "ui/templates/UIOrientation.h"

namespace game::dialogs {

class DialogWindowWithTopList;

/// The strip of the friends' best scores that slides in beside the dialogs of a level.
class FriendsTopPanel : public ui::UIOrientation {
public:
    void setDialog(DialogWindowWithTopList* dialog) { _dialog = dialog; }
    virtual void onOpenAnimationCompleted() { notBuiltYet("the friends' top panel"); }

protected:
    DialogWindowWithTopList* _dialog = nullptr;  ///< owns the panel
};

}  // namespace game::dialogs
