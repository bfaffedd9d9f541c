#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class Explosion;

/// Carries out one explosion, after the effect with which it starts.
class ExplodeAction : public BaseAction {
public:
    explicit ExplodeAction(Explosion* explosion) : _explosion(explosion) {}

    Explosion* explosion() const { return _explosion; }

    float offset() const override;

protected:
    /// Spreads the explosions that it causes over time.
    void initComplete() override;

private:
    Explosion* _explosion;
};

}  // namespace game::match3
