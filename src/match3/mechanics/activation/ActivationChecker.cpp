/*
 * Decides when a carrier is due. Periodical ones compare the moves made since the last moved()
 * with the current period, while the other types wait for activate().
 */
#include "match3/mechanics/activation/ActivationChecker.h"

#include "match3/board/LevelCounter.h"
#include "match3/explosions/Explosion.h"

namespace game::match3 {

// The number is cast unchecked, so test it with isKnownType() first. The counter is held by
// reference and must outlive the checker.
ActivationChecker::ActivationChecker(int typeActivation, const LevelCounter& counter, std::vector<int> period,
                                     std::vector<int> backwardPeriod)
    : _type(static_cast<TypeActivation>(typeActivation)),
      _counter(counter),
      _periods{Periods{std::move(period)}, Periods{std::move(backwardPeriod)}} {}

bool ActivationChecker::isKnownType(int typeActivation) {
    return typeActivation >= static_cast<int>(TypeActivation::PERIODICAL) &&
           typeActivation <= static_cast<int>(TypeActivation::ACTIVITY);
}

bool ActivationChecker::availableExplosion(const Explosion* explosion) {
    return explosion && (explosion->userMarch || explosion->isSuper || explosion->fromBooster);
}

int ActivationChecker::movesMade() const {
    return _counter.getValue("move_count") + _counter.getValue("ai_move_count");
}

bool ActivationChecker::check(bool returning) {
    if (_type != TypeActivation::PERIODICAL) {
        return isActivated();
    }
    // Remembered for moved(), which advances the list chosen here.
    _backward = returning && !_periods[1].lengths.empty();
    const auto& [lengths, used] = _periods[_backward];
    // Periods of 3 and 1 wait 3, 1, then 3 moves again. Without periods it is due at once.
    return movesMade() - _periodStart >= (lengths.empty() ? 0 : lengths[used % lengths.size()]);
}

void ActivationChecker::moved() {
    _periodStart = movesMade();
    ++_periods[_backward].used;
}

}  // namespace game::match3
