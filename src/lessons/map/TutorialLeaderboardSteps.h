#pragma once

#include "lessons/map/TutorialMapDialogSteps.h"

namespace game::lessons {

/// "leaderboard": leads an online player through the leaderboard after the first win of the record's level. It starts
/// as soon as the map has no open dialog, and drops those that are still queued.
///
/// A TutorialEvent::MAP_WINDOWS_ADDED whose data has "immidiately" starts it whatever was played.
class TutorialLeaderboardSteps : public TutorialMapDialogSteps {
public:
    using TutorialMapDialogSteps::TutorialMapDialogSteps;

    void subscribe() override;
    bool needsMapAfterLevel() const override { return canStartTutorial(); }
    void clean() override;
    void dispose() override;

private:
    /// Its actions open and leave dialogs, which must not end it.
    void addHandlers() override {}
    bool canStartTutorial() const;
    static bool isMapHereToStay();
    void startLeaderboardTutorial(bool immidiately);

    flow::Subscriptions _visitOfMap{*this};
};

}  // namespace game::lessons
