/*
 * Keeps an event, a repeating tick and two template parts together for as long as the leaderboard
 * is open.
 */
#pragma once

#include "dialogs/bases/NoticeDialog.h"
#include "player/events/UserGameEvent.h"
#include "ui/scroll/UIGridScrollController.h"
#include "widgets/events/UIEventIconConinater.h"

namespace game::dialogs {

/// The ranking of the player's league in a tournament, read from the server at each opening.
class EventLeaderboardDialog : public NoticeDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    EventLeaderboardDialog() : NoticeDialog("PopupEventsLeague", "eventLeaderboardDialog") {}

private:
    void initialize() override;
    // Ends the ticks with the dialog, because onTick reads _userEvent and writes to a text field.
    void onDesrtoying() override { _ticking.release(); }
    void onTick(float milliseconds);
    void onInfo();
    void onLeaderboardLoaded(const Value& reply);
    void showNoConnection();

    Ref<player::UserGameEvent> _userEvent;
    Hold _ticking;

    // This pointer and the next are null until the paths bound in info() are resolved.
    widgets::UIEventIconConinater* _containerImageLeague = nullptr;
    ui::UIGridScrollController* _scrollContainer = nullptr;
};

}  // namespace game::dialogs
