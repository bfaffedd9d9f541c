// The helpers of the farm's actions that work on the field. Each keeps the camera still until it is disposed.
#pragma once

#include "farm/field/objects/BuildingBase.h"
#include "farm/field/overlays/BuildTimerUI.h"
#include "farm/field/overlays/DovizudivInactiveHint.h"
#include "lessons/farm/metaUtils.h"

namespace game::lessons {

/// The building that the data names, and the countdown over it. Each may be null, and so may the data.
Ref<farm::BuildingBase> findBuilding(const player::TutorialActionBuildingData* data);
Ref<farm::BuildTimerUI> findTimerBubble(const player::TutorialActionBuildingData* data);

/// Shows the action's message at the menu's main button.
class MetaDefaultDialogUtil : public MetaDialogUtil {
public:
    MetaDefaultDialogUtil();

private:
    void execute() override;
};

/// The base of the helpers that show a building, which then takes all taps on the field: a hole is larger than the
/// building, so its neighbours and their buttons reach into it. Without that building they do nothing.
class BuildingUtil : public flow::TutorialActionUtil {
public:
    explicit BuildingUtil(const player::TutorialActionBuildingData* buildingData) : _buildingData(buildingData) {}

protected:
    virtual void show() = 0;
    /// Keeps the building in the middle of the screen.
    void resize() override { scrollField(); }
    void scrollField() const;
    /// The ellipse that the data puts around the building. A missing radius is taken from `fallback`'s size.
    flow::CircleBlockerData buildingCircle(const Rectangle& fallback) const;

    const player::TutorialActionBuildingData* _buildingData;
    Ref<farm::BuildingBase> _building;

private:
    void execute() final;
};

/// Moves the camera to the building, and cuts a hole around it.
class DrawBlockerForBuildingUtill : public BuildingUtil {
public:
    using BuildingUtil::BuildingUtil;

private:
    void show() override;
};

/// Closes all dialogs, and cuts a hole around the building's countdown, which alone takes touches then.
class BlockerForBoostPopupUtill : public BuildingUtil {
public:
    using BuildingUtil::BuildingUtil;

protected:
    /// In the bubble's coordinates.
    virtual Rectangle hole(farm::BuildTimerUI& bubble) const { return bubble.getBounds(&bubble); }
    virtual int lockCode() const { return 2; }

private:
    void show() override;
    void onDispose() override { view().hideBlocker({}, false); }
};

/// The same, with the bed in the hole.
class BlockerCropBoostPopupUtill : public BlockerForBoostPopupUtill {
public:
    using BlockerForBoostPopupUtill::BlockerForBoostPopupUtill;

private:
    Rectangle hole(farm::BuildTimerUI& bubble) const override;
    int lockCode() const override { return 1; }
};

/// Cuts holes around the bed and a seed of the open panel, and lets a hand drag the one to the other. The arrow is at
/// the seed, and at the bed while the player holds it.
class CropPlantAnimationUtil : public BuildingUtil {
public:
    CropPlantAnimationUtil(const player::TutorialActionBuildingData* buildingData, const farm::ContractData* contract)
        : BuildingUtil(buildingData), _contractData(contract) {}

private:
    void show() override;
    void resize() override;
    void onDispose() override;
    void showTileArrow() const;
    void showBuldingArrow() const;

    const farm::ContractData* _contractData;
    Ref<display::DisplayObject> _tile;
    Ref<farm::DovizudivInactiveHint> _inactiveHint;
};

/// Cuts holes around the bed and the sickle, whose panel stays open and shows its hint.
class CropHarvestAnimationUtil : public BuildingUtil {
public:
    using BuildingUtil::BuildingUtil;

private:
    void show() override;
    void onDispose() override;
};

}  // namespace game::lessons
