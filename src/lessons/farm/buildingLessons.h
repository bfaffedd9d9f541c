// The lessons about constructions, upgrades and the well. They come while the building that their record names is in
// the state that they teach.
#pragma once

#include "lessons/farm/TutorialMetaSteps.h"

namespace game::lessons {

/// "metaFinishTask1": the player taps a construction whose time is over.
class MetaTutorialBuldFinishSteps : public TutorialMetaSteps {
public:
    using TutorialMetaSteps::TutorialMetaSteps;
    void subscribe() override;

private:
    void metagameStateHandler() override;
    void prepareAndStart() override;
};

/// Asks for a start whenever its building is, or gets, into the state that cheskBuilding() wants.
class MetaTutorialBuildingSteps : public TutorialMetaSteps {
public:
    using TutorialMetaSteps::TutorialMetaSteps;
    void subscribe() override;

private:
    void metagameStateHandler() override;
};

/// "metaUpgrade": the player upgrades the barn, through the storage dialog.
class MetaTutorialUpgradeSteps : public MetaTutorialBuildingSteps {
public:
    using MetaTutorialBuildingSteps::MetaTutorialBuildingSteps;

private:
    /// The player must also be able to pay, because the last dialog loses its close button.
    bool cheskBuilding(const FieldObject& object) const override;
    void prepareAndStart() override;
};

/// "metaBoostBuild": the player speeds a construction up. The lesson ends when its time is over.
class MetaTutorialBoostBuildSteps : public MetaTutorialBuildingSteps {
public:
    using MetaTutorialBuildingSteps::MetaTutorialBuildingSteps;

private:
    bool cheskBuilding(const FieldObject& object) const override;
    void prepareAndStart() override;
};

/// "metaBoostWell": the player speeds the well up. The record's last action follows when the water is ready.
class MetaTutorialBoostWellSteps : public MetaTutorialBuildingSteps {
public:
    using MetaTutorialBuildingSteps::MetaTutorialBuildingSteps;
    void subscribe() override;

private:
    bool cheskBuilding(const FieldObject& object) const override;
    void prepareAndStart() override;
};

}  // namespace game::lessons
