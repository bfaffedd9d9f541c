#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class ConcreteEffect;
class Explosion;
class GameCell;

/// What an explosion does to the cell under its stone.
class ExplodeCellAction : public BaseAction {
public:
    explicit ExplodeCellAction(Explosion* explosion) : _explosion(explosion) {}

    bool allowExecuteImmidiately() const override { return true; }
    void execute() override;

private:
    void explodeLayer(GameCell* cell);
    void addConcreteEffectToCounter(const GameCell* cell, const ConcreteEffect* effect);

    Explosion* _explosion;
};

}  // namespace game::match3
