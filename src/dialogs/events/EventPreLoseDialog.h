#pragma once

#include "dialogs/bases/NoticeDialog.h"

namespace game::dialogs {

/// Lists what the live events lose if the level is given up. One button gives up all the same; the other, the cross and
/// any other way of closing go back.
class EventPreLoseDialog : public NoticeDialog {
public:
    EventPreLoseDialog() : NoticeDialog("PopupEventPreLoose", "eventPreLoseDialog") {}
    void close() override;

private:
    void initialize() override;
    void onButtonCloseClick();

    Delegate<void()> _afterClosing;
};

}  // namespace game::dialogs
