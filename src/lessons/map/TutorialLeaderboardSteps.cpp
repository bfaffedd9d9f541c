#include "lessons/map/TutorialLeaderboardSteps.h"

#include "flow/tutorial/TutorialEvent.h"
#include "lessons/map/mapUtils.h"
#include "net/ApiConnector.h"
#include "player/M3Repository.h"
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

void TutorialLeaderboardSteps::startLeaderboardTutorial(bool immidiately) {
    if (shell::ITutorialGate::isLessonRunning() || !(immidiately || (canStartTutorial() && shownMap())) ||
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
