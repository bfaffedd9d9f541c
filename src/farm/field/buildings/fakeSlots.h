// Some places to build on consist of several pieces. These are the further pieces, which look like the main one.
#pragma once

#include "farm/field/buildings/plots.h"

namespace game::farm {

/// Hands taps on to the main object once that produces, unless the slot can be built on or is being built on.
class DiderSlotFake : public DovizUdivSlot {
public:
    using DovizUdivSlot::DovizUdivSlot;
    void onClicked() override;
    /// Closes the bubble that its tap has opened over the main object.
    void onClickedOutside() override;

protected:
    virtual std::string getMainObjectTag() const = 0;

private:
    /// The main object if it produces; else null.
    Ref<BuilderObjectBase> producer() const;
};

class CropSlotFake : public DiderSlotFake {
public:
    using DiderSlotFake::DiderSlotFake;
    std::vector<BorderPathItem> getUpgradeFencePath() const override;

private:
    std::string getMainObjectTag() const override { return "crop1"; }
    Ref<BaseObjectView> createView() override;
    Ref<BaseObjectUI> createUI() override;
};

class DiderFieldSlotFake : public CropSlotFake {
public:
    using CropSlotFake::CropSlotFake;

private:
    std::string getMainObjectTag() const override { return "field1"; }
};

class DiderGTreeSlotFake : public CropSlotFake {
public:
    using CropSlotFake::CropSlotFake;

private:
    std::string getMainObjectTag() const override { return "gtree1"; }
};

class DiderDecorSlotFake : public DiderSlotFake {
public:
    using DiderSlotFake::DiderSlotFake;

private:
    std::string getMainObjectTag() const override { return textOf(info().params.getParam("targetTag")); }
    Ref<BaseObjectView> createView() override;
};

}  // namespace game::farm
