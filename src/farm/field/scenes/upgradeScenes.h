// The scenes that bring the camera to a building whose construction begins or ends.
#pragma once

#include "farm/field/objects/BuildingBase.h"
#include "farm/field/scenes/AnimationScenarioBase.h"
#include "platform/context/AppContext.h"

namespace game::farm {

/// The timing of UpgradeStartScanario in seconds, which the console's "zoomcfg" can change. With the factor 1 the scene
/// doesn't zoom.
struct UpgradeSceneTiming : Object {
    static UpgradeSceneTiming& instance() { return context::AppContext::getOrAdd<UpgradeSceneTiming>(); }

    float scrollToDuration = 0.5F;
    float pauseBeforeZoom = 0;
    float zoomInFactor = 1;
    float zoomInDuration = 0;
    float zoomPause = 2;
    float zoomOutDuration = 2;
};

/// Blocks the player's input while the camera moves to the building and, where UpgradeSceneTiming says so, zooms in and
/// out. Then it lets the building begin its upgrade. It also ends when the camera is sent elsewhere, or another such
/// scene starts.
class UpgradeStartScanario : public AnimationScenarioBase {
public:
    explicit UpgradeStartScanario(Ref<BuildingBase> building, float animateDuration = 0)
        : _building(std::move(building)),
          _scrollToDuration(animateDuration > 0 ? animateDuration : UpgradeSceneTiming::instance().scrollToDuration) {}

    void start() override;
    void abort() override;

protected:
    virtual void callbackComplete() { _building->upgradeStartScenarioComplete(); }
    /// How long the scene stays zoomed in.
    virtual float getZoomOutPause() const;
    void onScrollComplete(bool hasArrived) override;

private:
    void zoomIn();
    /// The building, or the one that has replaced it; null if there is none.
    BuildingBase* getBuilding();
    bool isInstantDecor() const;

    Ref<BuildingBase> _building;
    float _scrollToDuration;
    bool _isAbortAfterScroll = false;
    Hold _cameraInputOff;
};

/// The same move of the camera, while a scaffold comes down.
class UpgradeFinishScanario : public UpgradeStartScanario {
public:
    using UpgradeStartScanario::UpgradeStartScanario;

private:
    void callbackComplete() override {}
    float getZoomOutPause() const override { return UpgradeSceneTiming::instance().zoomPause; }
};

/// Closes the dialogs, brings the camera to a building whose construction is over, and finishes that.
class UpgradeFinishTileScanario : public AnimationScenarioBase {
public:
    explicit UpgradeFinishTileScanario(Ref<BuildingBase> building) : _building(std::move(building)) {}

    void start() override;

protected:
    void onScrollComplete(bool hasArrived) override;

    Ref<BuildingBase> _building;
};

/// The same move of the camera, after which the dialog offers the building's next level.
class UpgradeOfferTileScanario : public UpgradeFinishTileScanario {
public:
    using UpgradeFinishTileScanario::UpgradeFinishTileScanario;

private:
    void onScrollComplete(bool hasArrived) override;
};

}  // namespace game::farm
