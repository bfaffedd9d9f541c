/*
 * Carries a won level over the end of a run, so that it is counted and reported exactly as far as
 * that is still due. rememberWin() saves the result with an "uncounted" part for the live events.
 * countWin() uses up that part, and forgetWin() drops the whole once "level.end" has been
 * answered. After a restart construct() reads back what is left, and reportWin() does the
 * remaining steps. Changes only set _isChanged; the store is written in processorFlush().
 */
#include "player/offline/InterruptedLevel.h"

#include <algorithm>

#include "match3/board/QuestEvent.h"
#include "match3/levels/LocationManager.h"
#include "net/ApiConnector.h"
#include "platform/context/AppContext.h"
#include "player/M3Repository.h"
#include "player/commands/Methods.h"
#include "player/events/PiggyBankEventController.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/user/M3User.h"

namespace game::player {

namespace {

constexpr const char* UNCOUNTED = "uncounted";  // what live events are still to be told of the win

Value storedEntry(const char* file, std::string_view key) {
    return M3Repository::getInstance().localDataUtil().getSavedResponse(file).edit(key);
}

/// Compares the win with the level's record. The next start couldn't: there, the record counts the won attempt already.
Value resultForEvents(int level, int star) {
    const Ref<UserLevel> record = M3User::instance().findLevel(level);
    const bool isFirstWin = !record || !record->completed();
    const int attempts = record ? record->attempts : 0;
    // A level with 3 attempts and no win yet, now won with 2 stars, gives firstWin, winAttempt 4
    // and newStars 2. A completed one that goes from 2 stars to 3 gives winAttempt 0 and newStars
    // 1; a worse result gives 0, not a negative number.
    return Value::map({{"level", level},
                       {"firstWin", isFirstWin},
                       {"winAttempt", isFirstWin ? attempts + 1 : 0},
                       {"newStars", std::max(0, star - (record ? record->star : 0))}});
}

}  // namespace

InterruptedLevel& InterruptedLevel::instance() {
    return context::AppContext::get<InterruptedLevel>();
}

void InterruptedLevel::construct() {
    _win = storedEntry(STORE_KEY, "win");
    // Needs _win to be read first: a saved win means that the level was finished, so a life still
    // reserved in the store isn't reported as lost.
    _hasCostLife = !hasWin() && storedEntry(LocalUserProcessor::STORE_KEY, "lives")["livesReserved"].asInt() > 0;
}

void InterruptedLevel::processorFlush(bool /*immediately*/) {
    if (std::exchange(_isChanged, false)) {
        M3Repository::getInstance().localDataUtil().updateSavedResponse(STORE_KEY, Value::map({{"win", _win}}));
    }
}

void InterruptedLevel::rememberWin(int level, int scores, int star, int difficulty) {
    _win = Value::map({{"level", level},
                       {"scores", scores},
                       {"star", star},
                       {"difficulty", difficulty},
                       {UNCOUNTED, resultForEvents(level, star)}});
    _isChanged = true;
    // Saves right away, without waiting for the celebration. While flushes are held, the write is
    // postponed until the last hold is released.
    LocalGameManager::getInstance().flush();
}

bool InterruptedLevel::countWin() {
    // A Value of its own, because the entry is removed from _win before the event uses it.
    const Value result(_win[UNCOUNTED]);
    if (!result.isMap()) {
        return false;
    }
    // Removed before anything is told of the win, so a second call, even from a listener, finds no
    // map and returns false. The rest of _win stays, since "level.end" may still have to be sent.
    _win.remove(UNCOUNTED);
    _isChanged = true;
    M3Repository::getInstance().dispatchEvent(match3::QuestEvent(match3::QuestEvent::LEVEL_WIN_STARS_RECEIVE, result));
    return PiggyBankEventController::getInstance().tryEarCoinsOnLevelEnd(_win["level"].asInt(),
                                                                         _win["difficulty"].asInt());
}

void InterruptedLevel::forgetWin() {
    // Has to come before _win is cleared. Without a win nothing new needs writing, and an earlier
    // unsaved change stays marked.
    _isChanged |= hasWin();
    _win = {};
}

void InterruptedLevel::reportWin() {
    const int level = _win["level"].asInt();
    if (!match3::LocationManager::getInstance().getLocationFromLevel(level, true)) {
        forgetWin();  // there is none, or its level has been removed from the game
        return;
    }
    // Does nothing if the last run has already counted the win and saved that.
    countWin();
    net::ApiConnector::getInstance().call(Methods::makeLevelEnd(level, _win["scores"].asInt(), _win["star"].asInt(),
                                                                true, 0, 0, _win["difficulty"].asInt()),
                                          {this, &InterruptedLevel::onReported});
}

void InterruptedLevel::onReported(const Value& reply) {
    forgetWin();  // also one that could not be applied
    for (const char* key : {"openedBonusLv", "openedLv", "ended"}) {
        M3User::instance().updateLevel(reply["response"][key]);
    }
    M3Repository::getInstance().dispatchUserUpdate();
}

}  // namespace game::player
