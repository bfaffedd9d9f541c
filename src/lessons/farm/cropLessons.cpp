/*
 * Leads the player through sowing and harvesting a bed as a chain of awaited events. Both lessons
 * look for a fitting bed during the visit, pass the base's gate, and check the bed again in
 * prepareAndStart(). What lasts for the whole lesson goes into _running, while _awaited holds the
 * current link of the chain and is cleared before the next one is added. Completion is stored on
 * the sowing or the harvest itself.
 */
#include "lessons/farm/cropLessons.h"

#include "farm/field/farmDialogs.h"
#include "farm/field/panels/MetagameMenu.h"
#include "farm/model/FactoryEvent.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/user/FarmUser.h"
#include "player/UIEvent.h"

namespace game::lessons {

using farm::FactoryBase;
using farm::FactoryEvent;
using farm::FarmGameEvent;

// Sowing.

void MetaTutorialContractCropSteps::subscribe() {
    if (isStepCompete()) {
        return;
    }
    _buildingData = &bildingData(stepData());
    _contractData = contractData(stepData());
    // cheskBuilding() reads the contract's reward without a check, so a record without a contract
    // has to fail here, before anything is subscribed.
    if (!_contractData) {
        throw std::invalid_argument("Contract data not setted tutorialType: " + stepData().tutorialType);
    }
    TutorialMetaSteps::subscribe();
}

void MetaTutorialContractCropSteps::metagameStateHandler() {
    const auto startIfDue = [this](const FieldObject& object, double seconds) {
        if (cheskBuilding(object)) {
            afterWaitScreen(seconds, [this] { tryStartTutorial(); });
        }
    };
    onField(_visit, FarmGameEvent::BLD_ADDED, [startIfDue](const FieldObject& object) { startIfDue(object, 0.1); });
    startIfDue(building(), 0.3);
}

bool MetaTutorialContractCropSteps::cheskBuilding(const FieldObject& object) const {
    const farm::FarmUser& user = farm::FarmUser::instance();
    // The room test is strict. With 45 of 50 places taken and a harvest of 5, the sum of 50 isn't
    // below 50, so the lesson doesn't start; with 44 taken it may.
    return isNamed(object) && !object->data().upgradeInfo && dynamic_cast<FactoryBase*>(object.get()) &&
           !object->isContract() &&
           user.inventory().getTotalPlacesTaken() + FactoryBase::getInventorySize(_contractData->reward) <
               user.inventorySize();
}

void MetaTutorialContractCropSteps::prepareAndStart() {
    constexpr Point BESIDE_THE_BEDS{18, 18};
    const auto crop = std::dynamic_pointer_cast<FactoryBase>(building());
    if (!cheskBuilding(crop)) {
        return;
    }
    TutorialMetaSteps::prepareAndStart();
    field().moveCharacter(nullptr, BESIDE_THE_BEDS, {.immidiately = true});
    crop->removeHighlight();
    _running.hold(farm::MetagameMenu::instance()->hideAllButTools());
    // _awaited is separate from _running, so this ties the two together. Without it a listener for
    // the next step could outlive the lesson.
    _running.hold(Hold([this] { _awaited.clear(); }));
    _running.on(crop->events(), FactoryEvent::CONTRACT_TIME_END, [this] { onTimerEnd(actionIndex() >= 0); });
    _awaited.on(ed(), player::UIEvent::FIELD_PANEL_SHOWN, [this, crop] {
        _awaited.clear();
        // The updated object is ignored on purpose: entityUpdateHandler() looks at the state of
        // the lesson's own bed, whichever object the update was for.
        onField(_awaited, FarmGameEvent::BLD_UPDATED, [this, crop](const FieldObject&) { entityUpdateHandler(crop); });
        next();
    });
}

void MetaTutorialContractCropSteps::entityUpdateHandler(const Ref<FactoryBase>& crop) {
    // Sowing another crop doesn't count, and a crop that is already ripe has no time left to speed
    // up.
    if (crop->contractData() != _contractData || crop->isContractFinished(0)) {
        return;
    }
    _awaited.clear();
    // The wait for the countdown is set up before next(), so that it is in place when the new
    // action begins. The same goes for the boost dialog inside it.
    onField(_awaited, FarmGameEvent::SHOW_TIMER_CONTRACT, [this, crop](const FieldObject& object) {
        if (object == crop) {
            _awaited.clear();
            nextWhenOpened({farm::BOOST_CONTRACT_DIALOG.id});
            next();
        }
    });
    next();
    saveStepCompete();
}

// Harvesting.

void MetaTutorialContractCropFinishSteps::subscribe() {
    if (!isStepCompete()) {
        _buildingData = &bildingData(stepData());
        TutorialMetaSteps::subscribe();
    }
}

void MetaTutorialContractCropFinishSteps::metagameStateHandler() {
    // Here _awaited is tied to the visit and not to the lesson, because it already waits for the
    // ripening before the lesson starts.
    _visit.hold(Hold([this] { _awaited.clear(); }));
    onField(_visit, FarmGameEvent::BLD_UPDATED, [this](const FieldObject& object) { listenBuilding(object); });
    listenBuilding(building());
}

void MetaTutorialContractCropFinishSteps::listenBuilding(const FieldObject& object) {
    const auto crop = std::dynamic_pointer_cast<FactoryBase>(object);
    // Once the lesson is prepared, _awaited holds the wait for the player's tap, and an update
    // that got past this line would clear it.
    if (prepared() || !isNamed(crop) || !crop->contractData()) {
        return;
    }
    const auto waitStateLoad = [this] { afterWaitScreen(0.3, [this] { startWhenAllDialogsClosed(); }); };
    // Each update of the bed comes through here again. Clearing first replaces the earlier wait,
    // so the end of the contract asks for one start and not for several.
    _awaited.clear();
    if (crop->isContractFinished(0)) {
        waitStateLoad();
    } else {
        _awaited.on(crop->events(), FactoryEvent::CONTRACT_TIME_END, waitStateLoad);
    }
}

void MetaTutorialContractCropFinishSteps::prepareAndStart() {
    const auto crop = std::dynamic_pointer_cast<FactoryBase>(building());
    // The crop may have been harvested, or the storage filled, while the gate was waiting. Without
    // room the player couldn't do what the lesson asks.
    if (!crop || !crop->isContractFinished(0) || !crop->inventoryHasPlace(false)) {
        return;
    }
    TutorialMetaSteps::prepareAndStart();
    crop->removeHighlight();
    _running.hold(farm::MetagameMenu::instance()->hideAllButTools());
    _awaited.clear();
    _awaited.on(field().events(), FarmGameEvent::HARVEST_MENU_SHOW, [this, crop] { menuShowHandler(*crop); });
}

void MetaTutorialContractCropFinishSteps::menuShowHandler(FactoryBase& crop) {
    constexpr double PANEL_SLIDE_SECONDS = 0.6;
    _awaited.clear();
    view().hideAll();
    // Listens before the pause begins, so the harvest ends the lesson whether or not the next
    // action has started by then.
    _running.on(crop.events(), FactoryEvent::CONTRACT_FINISHED, [this] {
        saveStepCompete();
        clean();
    });
    afterWaitScreen(PANEL_SLIDE_SECONDS, [this] { next(); });
}

}  // namespace game::lessons
