#pragma once

#include "dialogs/level/LevelStartDialog.h"
#include "player/events/UserGameEvent.h"

namespace game::dialogs {

/// The start dialog of an event's current level. It shows the event's points in place of stars, goals and friends, and
/// stays hidden until the location's levels are loaded.
class EventLocationStartDialog : public LevelStartDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    EventLocationStartDialog() : LevelStartDialog(LevelKind::Normal) {}
    void close() override;

private:
    ui::TemplateVariants getTemplates() const override { return {.socialLandscape = "PopupEventLevels"}; }
    void initialize() override;
    void showLevel() override;
    void onPlay() override;
    void onLevelsLibComplete(events::Event& /*event*/) { initEventLocationLevel(); }
    void initEventLocationLevel();
    void stopWaiting();

    Ref<player::UserGameEvent> _userEvent;
    int _eventLevel = 0;
    Hold _waitingForLevels;
    tween::Tween _timeOut;
};

}  // namespace game::dialogs
