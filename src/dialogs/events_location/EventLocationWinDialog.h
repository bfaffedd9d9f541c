#pragma once

#include "dialogs/level_won/LevelWinDialog.h"
#include "player/events/UserGameEvent.h"

namespace game::dialogs {

/// The win dialog of an event's level, with the event's points in place of the stars.
class EventLocationWinDialog : public LevelWinDialog {
public:
    EventLocationWinDialog() : LevelWinDialog(LevelKind::Normal) {}
    void close() override;

private:
    ui::TemplateVariants getTemplates() const override { return ui::TemplateVariants::both("PopupEventLevelsWin"); }
    void initialize() override;
    void animateStar(int /*place*/) override {}

    Ref<player::UserGameEvent> _userEvent;
};

}  // namespace game::dialogs
