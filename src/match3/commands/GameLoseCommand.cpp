/*
 * Announces a lost level, reports it to the server and then shows the loss. The control runs from
 * execute through the host to onLevelEndedLose, which ends in showLoss; a replay goes there
 * directly. The attempt counters in FuuuChecker are updated first, since both the event and the
 * report read them.
 */
#include "match3/commands/GameLoseCommand.h"

#include "match3/ai/HeroState.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/QuestEvent.h"
#include "match3/commands/LevelHost.h"
#include "match3/goals/near_miss/FuuuChecker.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/timeline/BoardViews.h"
#include "match3/timeline/ViewActions.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

constexpr const char* CHANNEL = "GameLoseCommand";

}  // namespace

const ClassInfo& GameLoseCommand::info() {
    static const ClassInfo info = ClassInfo::of<GameLoseCommand, Object>("match3.commands.GameLoseCommand")
                                      .inject(&GameLoseCommand::_ed)
                                      .inject(&GameLoseCommand::_repository, "M3Repository", ClassInfo::Need::Optional)
                                      .inject(&GameLoseCommand::_builderDO)
                                      .inject(&GameLoseCommand::_fuuuChecker)
                                      .inject(&GameLoseCommand::_views)
                                      .inject(&GameLoseCommand::_host);
    return info;
}

void GameLoseCommand::execute() {
    // Has to stay first: isFuuu for the event and the two attempt counts in the report are read
    // from the checker after this update.
    _fuuuChecker->updateFuuuAttempts(false);
    _ed->dispatchEvent(events::Event(M3GameEvent::FAIL_LEVEL, false, false, _fuuuChecker->isFuuu()));
    _ed->dispatchEvent(HeroEvent(HeroEvent::PLAY, HeroState::PLAYER_LOSE));
    if (_builderDO->replaySeed) {
        showLoss();  // a replay isn't the player's own attempt, so the server isn't told
        return;
    }
    const Value result = Value::map({{"lv", _builderDO->level},
                                     {"scores", 0},
                                     {"star", 0},
                                     {"completed", false},
                                     {"loseAttempts", _fuuuChecker->getLoseAttempts()},
                                     {"freezeAttempts", _fuuuChecker->getFreezeAttempts()},
                                     {"difficulty", _builderDO->gameModeDifficulty}});
    // The callback keeps this command alive until the server answers or the level ends.
    _host->endLevel(result, LevelHost::Answer::closure(
                                _views, [self = refTo(this)](const Value& data) { self->onLevelEndedLose(data); }));
}

void GameLoseCommand::onLevelEndedLose(const Value& data) {
    Cc::logch(CHANNEL, "onLevelEndedLose");
    // A reply that never came has no "response", so this isn't a map. The player is then not
    // updated, but the loss is still shown and the level doesn't hang on a bad answer.
    if (const Value& ended = data["response"]["ended"]; ended.isMap()) {
        _host->updateLevel(ended, "level_failed");
    } else {
        Cc::errorch(CHANNEL, "end level data error");
    }
    showLoss();
}

void GameLoseCommand::showLoss() {
    _views->show(PlayJingleViewAction{"lose"});
    // The repository is an optional injection and may be null. The replay is tested again because
    // execute also calls this for replays.
    if (_repository && !_builderDO->replaySeed) {
        _repository->dispatchEvent(QuestEvent(QuestEvent::FAIL_LEVEL));
    }
    _ed->dispatchEvent(events::Event(M3GameEvent::LOSE_COMMAND_COMPLETE));
}

}  // namespace game::match3
