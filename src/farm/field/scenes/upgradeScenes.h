// The scenes that bring the camera to a building whose construction begins or ends.
#pragma once

#include "farm/field/objects/BuildingBase.h"
#include "farm/field/scenes/AnimationScenarioBase.h"

namespace game::farm {

/// Blocks the player's input while the camera moves to the building, and then lets the building begin its upgrade. It
/// also ends when the camera is sent elsewhere, or another such scene starts.
class UpgradeStartScanario : public AnimationScenarioBase {
public:
    static constexpr float SCROLL_TO_DURATION = 0.5F;

    explicit UpgradeStartScanario(Ref<BuildingBase> building, float animateDuration = SCROLL_TO_DURATION)
        : _building(std::move(building)),
          _scrollToDuration(animateDuration > 0 ? animateDuration : SCROLL_TO_DURATION) {}

    void start() override;
    void abort() override;

protected:
    virtual void callbackComplete() { _building->upgradeStartScenarioComplete(); }
    void onScrollComplete(bool hasArrived) override;

private:
    /// The building, or the one that has replaced it; null if there is none.
    BuildingBase* getBuilding();
    bool isInstantDecor() const;

    Ref<BuildingBase> _building;
    float _scrollToDuration;
    bool _isAbortAfterScroll = false;
};

/// The same move of the camera, while a scaffold comes down.
class UpgradeFinishScanario : public UpgradeStartScanario {
public:
    using UpgradeStartScanario::UpgradeStartScanario;

private:
    void callbackComplete() override {}
};

/// Closes the dialogs, brings the camera to a building whose construction is over, and finishes that.
class UpgradeFinishTileScanario : public AnimationScenarioBase {
public:
    explicit UpgradeFinishTileScanario(Ref<BuildingBase> building) : _building(std::move(building)) {}

    void start() override;

private:
    void onScrollComplete(bool hasArrived) override;

    Ref<BuildingBase> _building;
};

}  // namespace game::farm
