/*
 * Moves the camera to a building whose construction begins or ends. UpgradeStartScanario runs on
 * timers and events: start() scrolls, zoomIn() zooms or waits for the scroll, and abort() returns
 * the camera to the player and calls callbackComplete(). The tile scenes only scroll, then act on
 * the building in onScrollComplete() and end.
 */
#include "farm/field/scenes/upgradeScenes.h"

#include <algorithm>

#include "farm/field/BuilderState.h"
#include "shell/Repository.h"
#include "ui/dialogs/DialogManager.h"

namespace game::farm {

void UpgradeStartScanario::start() {
    AnimationScenarioBase::start();
    // Runs over a copy, because ending a scene may change the list of active ones. The cast also
    // matches derived classes, so a starting scene ends a finishing one too.
    for (const Ref<AnimationScenarioBase>& other : std::vector(state().animations().activeScenarios())) {
        if (other.get() != this && other->started() && dynamic_cast<const UpgradeStartScanario*>(other.get())) {
            other->abortAndDelete();
        }
    }
    // Read before getBuilding() is called, which may put a successor with other data into
    // _building.
    const bool isInstant = isInstantDecor();
    ui::UIScrollZoomController& camera = state().scroll();
    camera.setManualInputEnable(false);
    // Kept apart from the holds of the scene, so that zoomIn() can release it early.
    _cameraInputOff = Hold(&camera, [&camera] { camera.setManualInputEnable(true); });
    hold(ui::DialogManager::getInstance().showWaitScreen(shell::WaitScreen::Invisible));

    if (camera.isActivated()) {
        BuildingBase* const building = getBuilding();
        if (!building) {
            abortAndDelete();
            return;
        }
        scrollToBuildng(*building, _scrollToDuration, _scrollToDuration + 0.2F);
    }
    on(ed(), BuilderState::FIELD_BEFORE_SCROLL, [this, &camera](events::Event&) {
        abortAndDelete();
        camera.forceZoomAnimationFinish();
    });
    on(*shell::Repository::getInstance()->resizer(), shell::GameResizer::GAME_RESIZE_FINISH, [this](events::Event&) {
        // A resize spoils the target of a running scroll, so the camera jumps there almost at
        // once. getBuilding() also renews _building, which the next line uses.
        if (isWaitingForScroll() && getBuilding()) {
            scrollToBuildng(*_building, 0.0001F);
        }
    });
    if (isInstant) {
        after(_scrollToDuration, [this] { abortAndDelete(); });
    } else if (const float pause = UpgradeSceneTiming::instance().pauseBeforeZoom; pause > 0) {
        after(pause, [this] { zoomIn(); });
    } else {
        zoomIn();
    }
}

void UpgradeStartScanario::abort() {
    // callbackComplete() comes last, when the camera accepts input again.
    AnimationScenarioBase::abort();
    _cameraInputOff.release();
    callbackComplete();
}

void UpgradeStartScanario::zoomIn() {
    const UpgradeSceneTiming& timing = UpgradeSceneTiming::instance();
    if (timing.zoomInFactor != 1) {
        const float zoom = state().scroll().manualUserZoom();
        state().scrollZoom(zoom * timing.zoomInFactor, true, timing.zoomInDuration);
        after(timing.zoomInDuration, [this] { _cameraInputOff.release(); });
        // Both timers start together, so the pause includes the zooming in: with a duration of 0.5
        // and a pause of 2, the camera rests for 1.5 seconds.
        after(getZoomOutPause(), [this, zoom] {
            state().scrollZoom(zoom, true, UpgradeSceneTiming::instance().zoomOutDuration);
            abortAndDelete();
        });
    } else if (isWaitingForScroll()) {
        _isAbortAfterScroll = true;
    } else {
        abortAndDelete();
    }
}

// With the usual pause of 2, a next stage of up to 10 counts as short and gets three times its
// length: 1 gives 3, while 4 would give 12 and is cut to 10. A stage of 11 gets the usual 2.
float UpgradeStartScanario::getZoomOutPause() const {
    constexpr float LONGEST_PAUSE = 10;
    const float usualPause = UpgradeSceneTiming::instance().zoomPause;
    const BuildingDO* const next = _building->info().upgradeDO;
    const bool isShort = next && static_cast<float>(next->stageLength) <= usualPause * 5;
    return isShort ? std::min(static_cast<float>(next->stageLength) * 3, LONGEST_PAUSE) : usualPause;
}

void UpgradeStartScanario::onScrollComplete(bool /*hasArrived*/) {
    if (_isAbortAfterScroll) {
        abortAndDelete();
    }
}

BuildingBase* UpgradeStartScanario::getBuilding() {
    // Without a parent the building is off the field, so the one now bearing its tag takes its
    // place. If there is none, _building keeps the old object and is never null.
    if (!_building->parent()) {
        const auto successor = state().getField()->getObjectAs<BuildingBase>(TagSelector{_building->info().tag});
        if (!successor) {
            return nullptr;
        }
        _building = successor;
    }
    return _building.get();
}

/// Whether the building is a decoration whose change of style takes no time.
bool UpgradeStartScanario::isInstantDecor() const {
    const auto isInstant = [](const BuildingDO* info) {
        return info && info->stageLength == 0 && !info->availableStyles.empty();
    };
    return isInstant(_building->info().upgradeDO) || isInstant(&_building->info());
}

void UpgradeFinishTileScanario::start() {
    AnimationScenarioBase::start();
    if (!_building->parent()) {
        abortAndDelete();
        return;
    }
    // Taken before closeAll(), so that no queued dialog opens as the others close.
    hold(ui::DialogManager::getInstance().addLockShow());
    ui::DialogManager::getInstance().closeAll();
    scrollToBuildng(*_building);
}

void UpgradeFinishTileScanario::onScrollComplete(bool /*hasArrived*/) {
    _building->finishBuild();
    abortAndDelete();
}

void UpgradeOfferTileScanario::onScrollComplete(bool /*hasArrived*/) {
    _building->uiUpgradeClick();
    abortAndDelete();
}

}  // namespace game::farm
