// The lessons about the first bed. The farm's menu is hidden during both.
#pragma once

#include "farm/field/objects/FactoryBase.h"
#include "lessons/farm/TutorialMetaSteps.h"

namespace game::lessons {

/// "metaContractCrop": the player taps the empty bed, sows, taps it again, and speeds it up. The lesson is completed
/// as soon as he has sown, and ends when the crop is ripe.
class MetaTutorialContractCropSteps : public TutorialMetaSteps {
public:
    using TutorialMetaSteps::TutorialMetaSteps;
    void subscribe() override;

private:
    void metagameStateHandler() override;
    /// The bed is empty, and the storage has more room than its harvest takes.
    bool cheskBuilding(const FieldObject& object) const override;
    void prepareAndStart() override;
    void entityUpdateHandler(const Ref<farm::FactoryBase>& crop);

    const farm::ContractData* _contractData = nullptr;
    /// The one thing that the player has to do next.
    flow::Subscriptions _awaited{*this};
};

/// "metaContractCropFinish": the player taps the ripe bed, and drags the sickle over it.
class MetaTutorialContractCropFinishSteps : public TutorialMetaSteps {
public:
    using TutorialMetaSteps::TutorialMetaSteps;
    void subscribe() override;

private:
    void metagameStateHandler() override;
    void listenBuilding(const FieldObject& object);
    void prepareAndStart() override;
    void menuShowHandler(farm::FactoryBase& crop);

    /// The ripening of the crop, and then the player's tap.
    flow::Subscriptions _awaited{*this};
};

}  // namespace game::lessons
