/*
 * Declares a window that holds a LeaderboardPanel and leaves the lists, the scrolling and the
 * sharing to it.
 */
#pragma once

#include "dialogs/leaderboard/LeaderboardPanel.h"
#include "ui/dialogs/DialogWindowScenery.h"

namespace game::dialogs {

/// The leaderboard as a dialog of its own.
class LeaderboardDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    bool onEscapeButtonClicked() override;

    LeaderboardPanel& leaderboard() const { return *_panel; }

protected:
    void initialize() override;
    void completeTweenOpen() override;

private:
    // Bound from the template through info(). It is null before that, so leaderboard() mustn't be
    // called earlier.
    LeaderboardPanel* _panel = nullptr;
};

}  // namespace game::dialogs
