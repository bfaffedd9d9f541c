/*
 * Decides when each lesson about a building asks for a start, and which farm events move it on or
 * end it. The lesson's building is looked for at the start of a visit, and listeners in _visit
 * catch the moment when it gets into the right state later. Either way leads through the base's
 * gate to prepareAndStart(), which looks the building up again, because the farm may have changed
 * while the gate was waiting. Listeners added to _running then call next(), onTimerEnd() or
 * clean().
 */
#include "lessons/farm/buildingLessons.h"

#include "farm/field/farmDialogs.h"
#include "farm/field/objects/FactoryBase.h"
#include "farm/model/FactoryEvent.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/user/FarmUser.h"
#include "platform/util/Cc.h"
#include "player/rewards/RewardManager.h"
#include "shell/dialogs/DialogEvent.h"

namespace game::lessons {

using farm::FarmGameEvent;

// Finishing a construction.

void MetaTutorialBuldFinishSteps::subscribe() {
    _buildingData = &bildingData(stepData());
    TutorialMetaSteps::subscribe();
}

// A construction that is already waiting is taken at once, after a pause of 0.3 seconds, and the
// return leaves the listener out. Otherwise EN_COMPLETED reports it later in the visit.
void MetaTutorialBuldFinishSteps::metagameStateHandler() {
    if (cheskBuilding(building())) {
        afterWaitScreen(0.3, [this] { startWhenAllDialogsClosed(); });
        return;
    }
    _visit.on(farm::FarmUser::instance(), FarmGameEvent::EN_COMPLETED, [this](events::Event& event) {
        if (cheskBuilding(event.data().asObject<farm::BuilderObjectBase>())) {
            startWhenAllDialogsClosed();
        }
    });
}

void MetaTutorialBuldFinishSteps::prepareAndStart() {
    const FieldObject construction = building();
    if (!construction) {
        Cc::log("MetaTutorialBuldFinishSteps prepareAndStart building == null");
        clean();
        return;
    }
    TutorialMetaSteps::prepareAndStart();
    // The captured object is compared by identity, so the removal of another building, even one of
    // the same name, doesn't move the lesson on.
    onField(_running, FarmGameEvent::BLD_REMOVED, [this, construction](const FieldObject& object) {
        if (object == construction) {
            next();
        }
    });
}

// The base class of the lessons below.

void MetaTutorialBuildingSteps::subscribe() {
    _buildingData = &bildingData(stepData());
    TutorialMetaSteps::subscribe();
}

void MetaTutorialBuildingSteps::metagameStateHandler() {
    // Used both for the look at the start of the visit and for each later update. The test of
    // prepared() keeps updates that come during the lesson from asking for a second start.
    const auto startIfDue = [this](const FieldObject& object) {
        if (!prepared() && cheskBuilding(object)) {
            startWhenAllDialogsClosed();
        }
    };
    onField(_visit, FarmGameEvent::BLD_UPDATED, startIfDue);
    startIfDue(building());
}

// An upgrade.

bool MetaTutorialUpgradeSteps::cheskBuilding(const FieldObject& object) const {
    // The order counts: isNamed() rules out null before the object is used, and the price is
    // looked at last. This runs on every update of a building, so missing items are not to be
    // shown.
    return isNamed(object) && object->canUpgrade() &&
           player::RewardManager::getInstance().checkRewardRequirements(
               object->info().upgradeDO->reward, farm::FarmAction::CREATE, nullptr, /*showMissingItems=*/false);
}

void MetaTutorialUpgradeSteps::prepareAndStart() {
    const FieldObject barn = building();
    if (!cheskBuilding(barn)) {
        return;
    }
    farm::UILayer& overlays = field().uiLayer();
    overlays.touchable = false;
    // Gives the overlays their touches back whenever _running ends, so no way out of the lesson
    // has to do it by itself.
    _running.hold(Hold(&overlays, [&overlays] { overlays.touchable = true; }));
    TutorialMetaSteps::prepareAndStart();
    nextWhenOpened({farm::STORAGE_DIALOG.id, farm::BUILD_BUY_DIALOG.id});
    onDialog(_running, shell::DialogEvent::START_CLOSING_DIALOG, [](std::string_view id) {
        if (id == farm::BUILD_BUY_DIALOG.id) {
            view().hideDialog();  // the upgrade begins only after the camera's flight
        }
    });
    // Buildings are updated for other reasons too. Only the barn's upgradeInfo shows that the
    // upgrade has begun.
    onField(_running, FarmGameEvent::BLD_UPDATED, [this, barn](const FieldObject& object) {
        if (object == barn && barn->data().upgradeInfo) {
            next();
        }
    });
}

// Speeding a construction up.

bool MetaTutorialBoostBuildSteps::cheskBuilding(const FieldObject& object) const {
    // A construction whose time is over doesn't count, as nothing would be left to speed up.
    return isNamed(object) && object->data().upgradeInfo && object->timeRemain() > 0;
}

void MetaTutorialBoostBuildSteps::prepareAndStart() {
    const FieldObject construction = building();
    if (!cheskBuilding(construction)) {
        Cc::error("MetaTutorialBoostBuildSteps prepareAndStart building == null");
        clean();
        return;
    }
    construction->tick();  // so that its countdown is there for the first action
    TutorialMetaSteps::prepareAndStart();
    nextWhenOpened({farm::BUILD_BOOST_DIALOG.id});
    _running.on(farm::FarmUser::instance(), FarmGameEvent::EN_COMPLETED, [this, construction](events::Event& event) {
        if (event.data().asObject<farm::BuilderObjectBase>() == construction) {
            // From index 0 on, an action is under way that needs the countdown, so the lesson
            // ends. With a negative index it goes on.
            onTimerEnd(actionIndex() >= 0);
        }
    });
}

// Speeding the well up.

void MetaTutorialBoostWellSteps::subscribe() {
    // The listeners below store the completion before the last action, so a lesson may be complete
    // without having run to its end.
    if (!isStepCompete()) {
        MetaTutorialBuildingSteps::subscribe();
    }
}

bool MetaTutorialBoostWellSteps::cheskBuilding(const FieldObject& object) const {
    // The cast gives null for a null object and for one that isn't a factory, so the tests after
    // it can use the well freely.
    const auto* const well = dynamic_cast<farm::FactoryBase*>(object.get());
    return well && isNamed(object) && !well->data().upgradeInfo && well->contractTimeRemain() > 0;
}

void MetaTutorialBoostWellSteps::prepareAndStart() {
    const auto well = std::dynamic_pointer_cast<farm::FactoryBase>(building());
    if (!cheskBuilding(well)) {
        return;
    }
    TutorialMetaSteps::prepareAndStart();
    nextWhenOpened({farm::WELL_DIALOG.id, farm::BOOST_CONTRACT_DIALOG.id});
    _running.on(well->events(), farm::FactoryEvent::CONTRACT_TIME_END, [this] {
        // Completion is stored before onTimerEnd(), so the lesson counts as done whichever way
        // that goes. At index 0 the argument is false and the lesson goes on; at index 1 or above
        // it is true and the lesson ends.
        if (!isStepCompete()) {
            saveStepCompete();
            onTimerEnd(actionIndex() >= 1);
        }
    });
    // A player who closes the well's dialog has nothing left to follow.
    onDialog(_running, shell::DialogEvent::CLOSE_DIALOG, [this](std::string_view id) {
        if (id == farm::WELL_DIALOG.id && actionIndex() >= 1) {
            saveStepCompete();
            clean();
        }
    });
}

}  // namespace game::lessons
