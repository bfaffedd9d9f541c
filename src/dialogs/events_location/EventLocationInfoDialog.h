#pragma once

#include "dialogs/bases/NoticeDialog.h"
#include "player/events/UserGameEvent.h"
#include "widgets/events/UIEventIconConinater.h"

namespace game::dialogs {

/// Presents an event that has a location of its own, with its rewards. The play button leads to its current level.
class EventLocationInfoDialog : public NoticeDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    EventLocationInfoDialog() : NoticeDialog("PopupEventLevelsInfo", "common") {}

private:
    void initialize() override;
    void onButtonPlayClick();

    Ref<player::UserGameEvent> _userEvent;
    widgets::UIEventIconConinater* _containerImage = nullptr;
};

}  // namespace game::dialogs
