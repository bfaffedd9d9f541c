#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class Explosion;
class GameField;

/// A boss feels what was reached. The explosion may be null.
class BossDamageAction : public BaseAction {
public:
    explicit BossDamageAction(Explosion* explosion) : _explosion(explosion) {}

    /// Whether there is a boss to feel it.
    static bool isNeeded(const GameField& field);

    void execute() override;

private:
    Explosion* _explosion;
};

}  // namespace game::match3
