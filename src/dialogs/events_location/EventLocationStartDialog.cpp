/*
 * Opens the start dialog for the current level of an event, whose level library may have to be
 * loaded first. If so, the content is hidden and a load listener races against a timeout. The
 * level is then set up in initEventLocationLevel, which ends the waiting, creates the parameters
 * and only then runs the base class's initialize. If the parameters cannot be created, the dialog
 * closes itself.
 */
#include "dialogs/events_location/EventLocationStartDialog.h"

#include "assets/CoreLoader.h"
#include "dialogs/events_location/eventLocation.h"
#include "match3/levels/LevelsManager.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/dialogs/eventDialogs.h"
#include "player/dialogs/levelDialogs.h"
#include "screens/map/LevelStarter.h"

namespace game::dialogs {

const ClassInfo& EventLocationStartDialog::info() {
    static const ClassInfo info =
        ClassInfo::of<EventLocationStartDialog, LevelStartDialog>("dialogs.EventLocationStartDialog")
            // The hint takes the place of the goals, which give way to the description of a chosen booster.
            .overridePath("PopupCanvas.ContainerGoalsItems", "PopupCanvas.NoBoosterDescr")
            .overridePath("PopupCanvas.MainBgPopup.tfSelectBooster", "PopupCanvas.NoBoosterDescr.tfSelect");
    return info;
}

void EventLocationStartDialog::initialize() {
    constexpr double LOAD_TIME_OUT = 20;
    _userEvent = params(player::EVENT_LEVELS_DIALOG).event;
    const auto location = getLocationData(_userEvent->eventConfig());
    if (!location) {
        throw std::runtime_error("Cant find locationData for event level/location " + _userEvent->name());
    }
    // The event's index counts from the location's first level: with levelBegin 1001 and index 4
    // the level is 1005.
    _eventLevel = location->levelBegin() + _userEvent->getLocationCurrentLevelIndex();

    assets::CoreLoader& loader = *assets::CoreLoader::getInstance();
    // A false result means there is no load to wait for, so the level is set up at once.
    if (!loader.loadLocationLevels(match3::LevelsManager::getLibForLocation(*location))) {
        initEventLocationLevel();
        return;
    }
    hideWhileLoadData();
    _waitingForLevels =
        loader.loader()->listen(events::Event::COMPLETE, {this, &EventLocationStartDialog::onLevelsLibComplete});
    // Goes on without the completed load if that takes too long. Missing level data then shows up
    // as the error caught in initEventLocationLevel.
    _timeOut = tween::Delayed::call(LOAD_TIME_OUT, this, &EventLocationStartDialog::initEventLocationLevel);
    // Started last, so that a quick completion finds its listener in place.
    loader.loader()->start();
}

void EventLocationStartDialog::initEventLocationLevel() {
    // Whichever of load and timeout comes first cancels the other; otherwise the level would be
    // set up twice.
    stopWaiting();
    try {
        _params = screens::LevelStarter::createLevelStartWindowParams(_eventLevel);
    } catch (const std::runtime_error& error) {
        Cc::errorch("Events", error.what());
        tween::Delayed::call(0, this, &EventLocationStartDialog::close);  // it may not have begun to open yet
        // Hides the unfilled window until the delayed close runs.
        getChildByName("PopupCanvas")->setVisible(false);
        return;
    }
    showComleteLoadData();
    // Postponed until now because the base class works with _params, which did not exist while the
    // levels were loading.
    LevelStartDialog::initialize();
    player::M3Repository::getInstance().selectedLevel = "lvl" + std::to_string(_eventLevel);
}

void EventLocationStartDialog::showLevel() {
    // Clears the result of an earlier attempt before the event's points are drawn.
    _userEvent->setLevelResult(0, player::UserGameEvent::LevelResult::None);
    showEventPoints(*this, *_userEvent);
}

void EventLocationStartDialog::onPlay() {
    // The event may have run out while the dialog was open, so this is checked at the press,
    // before the level starts.
    if (!closeWithEndedEvent(*this, *_userEvent)) {
        LevelStartDialog::onPlay();
    }
}

void EventLocationStartDialog::stopWaiting() {
    _waitingForLevels.release();
    _timeOut.kill();
}

void EventLocationStartDialog::close() {
    // A load or timeout that comes after the closing must not set up a level in a closed dialog.
    stopWaiting();
    LevelStartDialog::close();
}

}  // namespace game::dialogs
