#pragma once

#include "farm/field/buildings/DiderFactoryBase.h"

namespace game::farm {

/// A bed. A tap asks for the seeds' panel while it is empty, shows a timer while it grows, and asks for the harvest
/// panel when it is ripe.
class DiderCrop : public DiderFactoryBase {
public:
    using DiderFactoryBase::DiderFactoryBase;

    void onClicked() override;
    void onClickedOutside() override;
    Point arrowIso() const override { return {isoX + 0.5F, isoY + 0.5F}; }
    std::vector<BorderPathItem> getUpgradeFencePath() const override;

protected:
    Ref<BaseObjectView> createView() override;
    Ref<BaseObjectUI> createUI() override;
    void playSoundStart() override;
};

/// A fruit tree. It bears one kind of fruit, so while it is idle a tap offers to water it.
class DiderGTree : public DiderCrop {
public:
    using DiderCrop::DiderCrop;

    void onClicked() override;
    void onClickedOutside() override;
    Point uiIso() const override { return {isoX - 1, isoY - 1}; }
    Point arrowIso() const override { return uiIso(); }

private:
    Ref<BaseObjectView> createView() override;
    Ref<BaseObjectUI> createUI() override;
    void playSoundStart() override;
};

}  // namespace game::farm
