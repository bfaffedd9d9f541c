// The lessons that lead to the farm. The lowest level that "metaStart" or "metaConversion" names is also the one after
// which the map shows its farm button.
#pragma once

#include "lessons/farm/TutorialMetaSteps.h"
#include "lessons/map/TutorialMapDialogSteps.h"

namespace game::lessons {

/// "metaStart": takes a player who is online to the farm in place of the map, after a level from the record's `level`
/// up to its `maxLevel`; with `startImmediately`, in place of the game's first screen. It shows nothing.
class MetaTutorialStartSteps : public TutorialMetaSteps {
public:
    using TutorialMetaSteps::TutorialMetaSteps;

    void subscribe() override;
    std::optional<flow::StateEvent> wantStartImmediately(const flow::StateEvent& request) override;

private:
    void metagameStateHandler() override;
    bool levelAvailable() const;
    bool defaultStartAvailable(std::string_view stateId) const;
};

/// Takes the place of a level's start dialog, and points at the map's farm button. No dialog opens while it runs.
class MetaTutorialMapSteps : public TutorialMapDialogSteps {
public:
    using TutorialMapDialogSteps::TutorialMapDialogSteps;

    void subscribe() override;
    /// The player has tapped the button.
    void onStateRequest() override;
    void skipTutorial() override;

protected:
    /// Asked on the map, while no lesson runs and the farm is loaded.
    virtual bool isDue() const = 0;
    virtual void handlerStartTutorial();

private:
    bool canStart() const;
    Ref<flow::TutorialActionItem> getAction(const player::TutorialActionsData& actionsData) override;
    void openDialogHandler(const QueueNode& queueNode) override;
    void disableShowStartDialogHandler();
    void addHandlers() override;

    Hold _waitScreen;
};

/// "metaConversion": comes after the record's level, once for each start of the game, until the player has skipped it
/// or has begun to build on the record's building.
class MetaTutorialConversionSteps : public MetaTutorialMapSteps {
public:
    using MetaTutorialMapSteps::MetaTutorialMapSteps;
    void subscribe() override;

private:
    bool isDue() const override;

    const farm::BuildingDO* _mainBuilding = nullptr;
};

/// "metaComeback": comes once, when a player who has run out of stars on the farm has earned enough for a task. His
/// record has it "activated" while he lacks them.
class MetaTutorialComebackSteps : public MetaTutorialMapSteps {
public:
    using MetaTutorialMapSteps::MetaTutorialMapSteps;
    void subscribe() override;

private:
    bool isDue() const override;
    void handlerStartTutorial() override;
    bool activated() const;
    void setActivated(bool value) const;
};

}  // namespace game::lessons
