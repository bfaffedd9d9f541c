#include "screens/level/TutorialLevelState.h"

#include "match3/ai/HintsManager.h"
#include "match3/board/GameField.h"
#include "match3/board/M3GameEvent.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/timeline/GameTimeline.h"
#include "platform/tween/Delayed.h"
#include "player/M3Repository.h"
#include "player/analytics/vocabulary/CategoryTutorial.h"
#include "player/user/M3User.h"

namespace game::screens {

Ref<match3::FieldBuilderDO> TutorialLevelState::prepareBuilderDO() const {
    const auto builderDO = LevelState::prepareBuilderDO();
    builderDO->hand = false;
    return builderDO;
}

void TutorialLevelState::start() {
    checkOpenBooster();
    LevelState::start();
    _ed->dispatchEvent(events::Event(match3::M3GameEvent::LOCK_HINTS));
    player::CategoryTutorial::startLevelEvent(getLevel());
}

/// A sound announces the booster that the level before has unlocked.
void TutorialLevelState::checkOpenBooster() {
    const player::M3User& user = player::M3User::instance();
    if (user.isCompleteConcreteLevel(getLevel() - 1) && !user.isCompleteConcreteLevel(getLevel()) &&
        player::M3Repository::getInstance().unlockBoosterOnCurrentLevel(getLevel() - 1)) {
        _soundManager->playSound("5_Magi_ball_appear");
    }
}

void TutorialLevelState::startTutorial() {
    if (active()) {
        timeline()->tutorial = true;
        LevelState::dialogsOnStartClosed();
        dispatchEvent(events::Event(TUTORIAL_LEVEL_POST_START));
    }
}

void TutorialLevelState::setAvailableMoveStones(match3::AvailableMoveStonesCommandData data) {
    if (timeline()) {
        timeline()->addAction(make<match3::SetAvailableMoveStonesAction>(std::move(data)), 0);
    }
}

void TutorialLevelState::completeTutorial() {
    if (timeline()) {
        timeline()->tutorial = false;
        tween::Delayed::call(0.01, this, &TutorialLevelState::completeTutorialDelayed);
    }
}

/// An empty cycle lets the mechanics that the lesson has held back take their turn.
void TutorialLevelState::completeTutorialDelayed() {
    if (isCurrent() && timeline()->isGameStarted() && !timeline()->cycleStarted() && !field()->gameEnded) {
        timeline()->startCycle(match3::CycleMode::TUTORIAL_END);
        injector()->get<match3::HintsManager>()->startAnalyzeCombinations();
    }
}

void TutorialLevelState::tutorialFinish() {
    dispatchEvent(events::Event(TUTORIAL_LEVEL_FINISHED));
    player::CategoryTutorial::finishLevelEvent(getLevel());
}

}  // namespace game::screens
