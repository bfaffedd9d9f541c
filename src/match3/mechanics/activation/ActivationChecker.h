// When a conveyor, a platform or a swap block is due to move.
#pragma once

#include <array>
#include <cstddef>
#include <vector>

namespace game::match3 {

class Explosion;
class LevelCounter;

/// The numbers are the values of "typeActivation" in level files.
enum class TypeActivation {
    /// After a number of moves.
    PERIODICAL = 1,
    /// Each time that a button or a lever with the same id fires.
    TRIGGER = 2,
    /// When the player explodes a stone that stands on it.
    ACTIVITY = 3,
};

/// The activation state of one conveyor, platform or swap block.
class ActivationChecker {
public:
    /// The periods are numbers of moves to wait, used in turn. The backward ones serve on the return legs of a path;
    /// without any, the others serve both ways.
    ActivationChecker(int typeActivation, const LevelCounter& counter, std::vector<int> period,
                      std::vector<int> backwardPeriod = {});

    static bool isKnownType(int typeActivation);
    /// Whether an explosion counts as the player's activity: a part of his match, a pair of bonuses or a booster.
    static bool availableExplosion(const Explosion* explosion);

    TypeActivation type() const { return _type; }

    /// Whether it is due. `returning` says that its next step is on a return leg.
    bool check(bool returning = false);
    /// How many times its speed it moves when it is due.
    int steps() const { return _type == TypeActivation::TRIGGER ? _activations : 1; }
    /// Starts the next period.
    void moved();

    /// Counts a trigger or an explosion.
    void activate() { ++_activations; }
    bool isActivated() const { return _activations > 0; }
    void clear() { _activations = 0; }

private:
    struct Periods {
        std::vector<int> lengths;
        size_t used = 0;
    };

    int movesMade() const;

    TypeActivation _type;
    const LevelCounter& _counter;
    std::array<Periods, 2> _periods;  // forward, backward
    bool _backward = false;
    int _periodStart = 0;
    int _activations = 0;
};

}  // namespace game::match3
