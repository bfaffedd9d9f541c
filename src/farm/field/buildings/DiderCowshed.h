#pragma once

#include "farm/field/buildings/DiderFactoryBase.h"

namespace game::farm {

/// The cowshed. It has no contracts of its own: its overlay and its dialog show those of its animals.
class DiderCowshed : public DiderFactoryBase {
public:
    using DiderFactoryBase::DiderFactoryBase;

    void onClicked() override;
    bool openDialog(bool isOnTop) override;

private:
    void contractTick() override {}
    Ref<BaseObjectUI> createUI() override;
};

/// An animal. It runs one contract at a time, and passes taps and changes on to the building that its "parentId" names.
class CowshedAnimal : public FactoryBase {
public:
    explicit CowshedAnimal(Ref<FarmBuilding> data);

    void onClicked() override;
    void change() override;
    bool hasFreeSlot() const override { return !isContract(); }

private:
    Ref<BaseObjectView> createView() override;
    void playBuildSound() override {}
};

}  // namespace game::farm
