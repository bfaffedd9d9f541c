// The buildings that answer a tap with a dialog.
#pragma once

#include "farm/field/buildings/DovizUdivBuilding.h"

namespace game::farm {

/// A tap opens the building's dialog, also during an upgrade, but not while the upgrade waits to be finished.
class DialogBuilding : public DovizUdivBuilding {
public:
    using DovizUdivBuilding::DovizUdivBuilding;
    void onClicked() override;

protected:
    virtual bool hasDialogNow() const { return !isJobFinished(); }
    virtual void openDialog() = 0;
};

class DiderBarn : public DialogBuilding {
public:
    using DialogBuilding::DialogBuilding;

private:
    void openDialog() override;
};

class DiderMarket : public DialogBuilding {
public:
    using DialogBuilding::DialogBuilding;

private:
    void openDialog() override;
};

/// Its dialog describes the effect that it gives.
class DiderFountain : public DialogBuilding {
public:
    using DialogBuilding::DialogBuilding;

private:
    void openDialog() override;
};

class DiderScarecrow : public DiderFountain {
public:
    using DiderFountain::DiderFountain;
    Point uiIso() const override { return DiderFountain::uiIso() - Point{1, 1}; }
};

class DiderWarderope : public DialogBuilding {
public:
    using DialogBuilding::DialogBuilding;

private:
    bool hasDialogNow() const override { return !isUpgrading() && isCompletedBuilding(); }
    void openDialog() override;
};

class DiderMuseum : public DialogBuilding {
public:
    using DialogBuilding::DialogBuilding;

private:
    bool hasDialogNow() const override { return !isUpgrading() && isCompletedBuilding(); }
    void openDialog() override;
};

/// The main house. At its first level it points an arrow at itself while an upgrade waits to be finished.
class DiderMainHouse : public DialogBuilding {
public:
    using DialogBuilding::DialogBuilding;
    void added() override;
    std::vector<BorderPathItem> getUpgradeFencePath() const override;

private:
    bool hasDialogNow() const override { return !isUpgrading() && isCompletedBuilding(); }
    void openDialog() override;
    void onUpgradeFinished() override;
    void finishBuildInternal() override;
    void showTutorialArrow();
};

/// The board of orders. It has no overlay.
class BoardBuilding : public DovizUdivBuilding {
public:
    using DovizUdivBuilding::DovizUdivBuilding;
    void tick() override;
    void onClicked() override;
    std::vector<BorderPathItem> getUpgradeFencePath() const override;

    /// Whether some order can be fulfilled, as of the last tick.
    bool haveSlots() const { return _haveSlots; }

private:
    Ref<BaseObjectView> createView() override;
    Ref<BaseObjectUI> createUI() override { return make<BaseObjectUI>(*this); }

    bool _haveSlots = false;
};

/// The carriage that takes fulfilled orders away. It has no overlay, so a tap on the carriage itself finishes its
/// upgrade; any other tap opens the orders.
class CarriageBuilding : public DovizUdivBuilding {
public:
    using DovizUdivBuilding::DovizUdivBuilding;
    void onClicked() override;
    std::vector<BorderPathItem> getUpgradeFencePath() const override;

private:
    Ref<BaseObjectView> createView() override;
    Ref<BaseObjectUI> createUI() override { return make<BaseObjectUI>(*this); }
};

}  // namespace game::farm
