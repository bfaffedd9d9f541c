#pragma once

#include "dialogs/bases/NoticeDialog.h"

namespace game::dialogs {

/// Lists what the live events lose if the level is given up. Its close button gives up all the same; its other button,
/// and any other way of closing, goes back.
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
