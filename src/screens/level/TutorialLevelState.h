#pragma once

#include "match3/timeline/SetAvailableMoveStonesAction.h"
#include "screens/level/LevelState.h"

namespace game::screens {

/// A level that a lesson leads through. Its hints begin locked, and it tells the lesson when the game has started and
/// when it is won, by events on itself.
class TutorialLevelState : public LevelState {
public:
    /// The opening dialogs have closed, and the lesson may begin.
    static constexpr const char* TUTORIAL_LEVEL_POST_START = "tutorial_level_post_start";
    /// The win dialog has begun to show its stars.
    static constexpr const char* TUTORIAL_LEVEL_FINISHED = "tutorial_level_finished";

    std::string_view stateName() const override { return shell::StateIds::TUTORIAL_LEVEL; }
    void start() override;
    void tutorialFinish() override;

    /// Restricts the moves that the player may make, or allows all again.
    void setAvailableMoveStones(match3::AvailableMoveStonesCommandData data);
    /// The lesson is over: the level goes on like any other.
    void completeTutorial();

protected:
    Ref<match3::FieldBuilderDO> prepareBuilderDO() const override;
    void dialogsOnStartClosed() override { startTutorial(); }

private:
    void checkOpenBooster();
    void startTutorial();
    void completeTutorialDelayed();
};

}  // namespace game::screens
