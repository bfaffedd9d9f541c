/*
 * Combines a plain lock with a count of holds, and calls stopStones() before either of them
 * changes.
 */
#include "match3/timeline/AbstractStonePathfinder.h"

namespace game::match3 {

void AbstractStonePathfinder::setLock(bool value) {
    stopStones();
    _locked = value;
}

void AbstractStonePathfinder::hold() {
    stopStones();
    ++_holders;
}

void AbstractStonePathfinder::letGo() {
    stopStones();
    if (_holders > 0) {
        --_holders;
    } else {
        _locked = false;
    }
}

}  // namespace game::match3
