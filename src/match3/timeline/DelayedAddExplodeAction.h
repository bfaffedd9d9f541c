#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class Explosion;

/// Queues an explosion only when its own time has come, so that the stone isn't locked before.
class DelayedAddExplodeAction : public BaseAction {
public:
    explicit DelayedAddExplodeAction(Explosion* explosion) : _explosion(explosion) {}

    Explosion* explosion() const { return _explosion; }
    void execute() override;

private:
    Explosion* _explosion;
};

}  // namespace game::match3
