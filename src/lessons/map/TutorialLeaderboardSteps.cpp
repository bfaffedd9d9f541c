#include "lessons/map/TutorialLeaderboardSteps.h"

#include "flow/tutorial/TutorialEvent.h"
#include "lessons/map/mapUtils.h"
#include "net/ApiConnector.h"
#include "player/M3Repository.h"
#include "player/user/M3User.h"
#include "screens/map/MapState.h"
#include "shell/ITutorialGate.h"
#include "ui/dialogs/DialogManager.h"

namespace game::lessons {

using flow::TutorialEvent;

void TutorialLeaderboardSteps::subscribe() {
    _waiting.on(ed(), TutorialEvent::MAP_WINDOWS_ADDED, [this](events::Event& event) {
        _visitOfMap.clear();
        _visitOfMap.on(ed(), shell::DialogEvent::CLOSE_DIALOG, [this] { startLeaderboardTutorial(false); });
        startLeaderboardTutorial(event.data()["immidiately"].asBool());
    });
    _waiting.on(ed(), TutorialEvent::MAP_STATE_STOP, [this] { _visitOfMap.clear(); });
}

/// A lost replay leaves the level's count of wins at 1, so its earlier stars are asked too.
bool TutorialLeaderboardSteps::canStartTutorial() const {
    const player::LevelResultDO& result = player::M3Repository::getInstance().levelResult;
    const Ref<player::UserLevel>& level = result.lastEndedLevel;
    return level && level->level == tutorialData().level && level->completedFirstTime() && result.previousStar == 0;
}

/// After the last level of a location the map goes on to the next one, and the lesson with it.
bool TutorialLeaderboardSteps::isMapHereToStay() {
    const screens::MapState* const map = shownMap();
    return map && map->location()->location == player::M3User::instance().findLastOpenedLocation();
}

void TutorialLeaderboardSteps::startLeaderboardTutorial(bool immidiately) {
    if (shell::ITutorialGate::isLessonRunning() || !(immidiately || (canStartTutorial() && isMapHereToStay())) ||
        ui::DialogManager::getInstance().currentWindow() || !net::ApiConnector::getInstance().online()) {
        return;
    }
    prepare();
    removeDialogs();
    startTutorial();
}

void TutorialLeaderboardSteps::clean() {
    _visitOfMap.clear();
    TutorialMapDialogSteps::clean();
}

void TutorialLeaderboardSteps::dispose() {
    _visitOfMap.clear();
    TutorialMapDialogSteps::dispose();
}

}  // namespace game::lessons
