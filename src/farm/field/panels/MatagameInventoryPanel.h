#pragma once

#include "farm/field/objects/BuildingBase.h"
#include "farm/field/panels/SlidingPanel.h"
#include "ui/elements/UIProgressBar.h"
#include "widgets/panels/IRewardPanel.h"
#include "widgets/rewards/IFarmRewardPanels.h"

namespace game::farm {

/// The cowshed's dialog, which shows the animals that have no picture on the field.
class IFlyTargetDialog {
public:
    /// The tile from which an animal's products fly; null where it has none.
    virtual display::DisplayObject* getFlyTarget(const FarmBuilding& animal) = 0;

protected:
    ~IFlyTargetDialog() = default;
};

/// The gauge of the storage. It lets what the player collects fly from the building, and counts it when it lands. The
/// top menu hides the panel when the flights are over.
class MatagameInventoryPanel : public SlidingPanel, public widgets::IRewardPanel, public widgets::IStorageRewardPanel {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// To be called before the products are added to the storage.
    void show(const ResourceCollectData& data);

    DisplayObject* getTargetIcon() const override { return _iconTarget; }
    void showInstatly(int placesTaken) override;
    /// Shows the present count, or else the count before the flights.
    void uiUpdateProgressBar(bool isComplete) override;

private:
    void onUIInitialized() override;
    void onTemplateChanged() override;
    void completeFly() { uiUpdateProgressBar(true); }

    ui::UIProgressBarMultiColor* _storageProgress = nullptr;
    display::TextField* _tfCountBarn = nullptr;
    DisplayObject* _iconTarget = nullptr;
    int _beforeCollect = 0;
};

}  // namespace game::farm
