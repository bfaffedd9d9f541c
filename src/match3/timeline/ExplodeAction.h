#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class Explosion;

/// Carries out one explosion.
class ExplodeAction : public BaseAction {
public:
    explicit ExplodeAction(Explosion* explosion) : _explosion(explosion) {}

    Explosion* explosion() const { return _explosion; }

private:
    Explosion* _explosion;
};

}  // namespace game::match3
