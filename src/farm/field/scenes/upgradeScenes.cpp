#include "farm/field/scenes/upgradeScenes.h"

#include "farm/field/BuilderState.h"
#include "shell/Repository.h"
#include "ui/dialogs/DialogManager.h"

namespace game::farm {

void UpgradeStartScanario::start() {
    AnimationScenarioBase::start();
    for (const Ref<AnimationScenarioBase>& other : std::vector(state().animations().activeScenarios())) {
        if (other.get() != this && other->started() && dynamic_cast<const UpgradeStartScanario*>(other.get())) {
            other->abortAndDelete();
        }
    }
    const bool isInstant = isInstantDecor();
    ui::UIScrollZoomController& camera = state().scroll();
    camera.setManualInputEnable(false);
    hold(Hold(&camera, [&camera] { camera.setManualInputEnable(true); }));
    hold(ui::DialogManager::getInstance().showWaitScreen(shell::WaitScreen::Invisible));

    if (camera.isActivated() ? !getBuilding() : !isInstant) {
        abortAndDelete();
        return;
    }
    if (camera.isActivated()) {
        scrollToBuildng(*_building, _scrollToDuration, _scrollToDuration + 0.2F);
    }
    on(ed(), BuilderState::FIELD_BEFORE_SCROLL, [this, &camera](events::Event&) {
        abortAndDelete();
        camera.forceZoomAnimationFinish();
    });
    on(*shell::Repository::getInstance()->resizer(), shell::GameResizer::GAME_RESIZE_FINISH, [this](events::Event&) {
        if (isWaitingForScroll() && getBuilding()) {
            scrollToBuildng(*_building, 0.0001F);
        }
    });
    if (isInstant) {
        after(_scrollToDuration, [this] { abortAndDelete(); });
    } else if (isWaitingForScroll()) {
        _isAbortAfterScroll = true;
    } else {
        abortAndDelete();
    }
}

void UpgradeStartScanario::abort() {
    AnimationScenarioBase::abort();
    callbackComplete();
}

void UpgradeStartScanario::onScrollComplete(bool /*hasArrived*/) {
    if (_isAbortAfterScroll) {
        abortAndDelete();
    }
}

BuildingBase* UpgradeStartScanario::getBuilding() {
    if (!_building->parent()) {
        const auto successor = state().getField()->getObjectAs<BuildingBase>(TagSelector{_building->info().tag});
        if (!successor) {
            return nullptr;
        }
        _building = successor;
    }
    return _building.get();
}

/// A decoration whose change of style takes no time.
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
    hold(ui::DialogManager::getInstance().addLockShow());
    ui::DialogManager::getInstance().closeAll();
    scrollToBuildng(*_building);
}

void UpgradeFinishTileScanario::onScrollComplete(bool /*hasArrived*/) {
    _building->finishBuild();
    abortAndDelete();
}

}  // namespace game::farm
