// The lessons about the farm's main dialog. Two come while their record's task waits for the player, and the third with
// the second farm level.
#pragma once

#include "lessons/farm/TutorialMetaSteps.h"
#include "ui/dialogs/BlockerManager.h"

namespace game::lessons {

/// "metaTaskDialog1": the camera swoops down on the farm, and the player opens the dialog and starts the task.
class MetaTutorialTaskDialog1Steps : public TutorialMetaSteps {
public:
    using TutorialMetaSteps::TutorialMetaSteps;
    void subscribe() override;

private:
    void metagameStateInitHandler();
    void zoomIn();
    void prepareAndStart() override;

    flow::Subscriptions _zoom{*this};
};

/// A lesson that starts in the dialog, and so doesn't wait for dialogs to close.
class MetaTutorialMainDialogSteps : public TutorialMetaSteps {
public:
    using TutorialMetaSteps::TutorialMetaSteps;

protected:
    void startWhenAllDialogsClosed() override { checkEmptyScenario(); }
    std::string_view hostDialog() const override;
};

/// "metaTaskDialog2": shows a new task in the dialog, which it opens if need be. Any dialog that opens or closes ends
/// an action.
class MetaTutorialTaskDialog2Steps : public MetaTutorialMainDialogSteps {
public:
    using MetaTutorialMainDialogSteps::MetaTutorialMainDialogSteps;

private:
    void metagameStateHandler() override;
    void cheskStartTask();
    void waitStart();
    /// The seconds until the task's tile has come to rest.
    double delayAnimationWindow() const;
    void startTutorialCallback();
    void prepareAndStart() override;

    ui::Blocker _clickBlocker;
};

/// "metaFarmLevel2": shows the level bar at the first level-up. Other dialogs wait, and it closes the dialog.
class MetaTutorialNewFarmLevelSteps : public MetaTutorialMainDialogSteps {
public:
    using MetaTutorialMainDialogSteps::MetaTutorialMainDialogSteps;
    void clean() override;

private:
    void metagameStateHandler() override;
    void cheskLevelUp();
    void openMainDialog();
    void prepareAndStart() override;
};

}  // namespace game::lessons
