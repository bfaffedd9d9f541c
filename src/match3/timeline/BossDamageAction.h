#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class Explosion;

/// Deals the damage for goal progress to a boss. The explosion may be null.
class BossDamageAction : public BaseAction {
public:
    explicit BossDamageAction(Explosion* explosion) : _explosion(explosion) {}

    /// Whether the level has a boss to damage.
    static bool isNeeded(const ActionsFactory& level);

    void execute() override;

private:
    Explosion* _explosion;
};

}  // namespace game::match3
