/*
 * Times the speed-up hints from two moments: when a contract was last started and when a hint last
 * began. startedContract() reserves the next hint for one building, and availableBoostShow()
 * grants or refuses it. Kinds already sped up are kept in the application context, which the
 * helpers share.
 */
#include "farm/field/overlays/BoostHintUIHelper.h"

#include <set>

#include "player/time/TimeUtil.h"
#include "shell/ITutorialGate.h"

namespace game::farm {

namespace {

constexpr double HINT_AFTER_START = 3;
constexpr double HINT_SHOWN_FOR = 9;
constexpr double HINT_POSTPONED_BY = 10;
constexpr double HINT_RESERVED_FOR = 20;
constexpr double HINT_PAUSE = 60;

struct BoostedInSession : Object {
    std::set<std::string> tags;
};

}  // namespace

BoostHintUIHelper::BoostHintUIHelper(double firstDelay)
    : _timeLastStart(player::TimeUtil::localTimeSeconds()), _timeNextStart(_timeLastStart + firstDelay) {}

void BoostHintUIHelper::startedContract(const FarmBuildingID& buildingId) {
    const double now = player::TimeUtil::localTimeSeconds();
    // Starts soon after a hint only push the next one back, without a reservation. After a hint at
    // 100 the next is due at 160; starts at 105 and 108 make that 180.
    if (_showedInSession && now - _timeLastStart < HINT_POSTPONED_BY) {
        _timeNextStart += HINT_POSTPONED_BY;
        return;
    }
    _startedTime = now;
    _lastBuidingID = &buildingId;
    _timeNextStart = now + HINT_AFTER_START;
}

void BoostHintUIHelper::contractBoosted(const std::string& tag) {
    context::AppContext::getOrAdd<BoostedInSession>().tags.insert(tag);
}

bool BoostHintUIHelper::availableBoostShow(const std::string& tag, const FarmBuildingID& buildingId, float timePassed,
                                           bool uiShowed) {
    if (context::AppContext::getOrAdd<BoostedInSession>().tags.contains(tag) ||
        shell::ITutorialGate::isLessonRunning()) {
        return false;
    }
    const double now = player::TimeUtil::localTimeSeconds();
    if (uiShowed) {
        return now - _timeLastStart < HINT_SHOWN_FOR;
    }
    // The reservation lapses after 20 seconds, so other buildings get their turn.
    if (now - _startedTime > HINT_RESERVED_FOR) {
        _lastBuidingID = nullptr;
    }
    // Buildings are told apart by the address of their id, so callers must pass the same object
    // each time, not a copy.
    if (timePassed <= HINT_AFTER_START || now <= _timeNextStart || (_lastBuidingID && _lastBuidingID != &buildingId)) {
        return false;
    }
    // Granting a hint uses it up: the pause starts here, so ask only when ready to show it.
    _showedInSession = true;
    _lastBuidingID = nullptr;
    _timeLastStart = now;
    _timeNextStart = now + HINT_PAUSE;
    return true;
}

}  // namespace game::farm
