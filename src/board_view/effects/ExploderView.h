#pragma once

#include "board_view/effects/EffectsLayer.h"
#include "board_view/stones/StoneLayer.h"

namespace game::board_view {

/// What is seen of an explosion, in its order: the layers that it peels off its stone, the stone, its effect.
class ExploderView : public Object {
public:
    ExploderView(StoneLayer& stones, EffectsLayer& effects) : _stones(stones), _effects(effects) {}

    void explode(const match3::ShowStoneExploisionViewAction& action);
    /// The stones of a match slide into the bonus that they earned.
    void combine(const match3::CombineStoneAction& action);
    /// A bonus, or another stone that comes into being on the board.
    void createStone(const match3::CreateStoneWrapper& action);

private:
    /// Returns after which time the effect begins.
    float explodeStoneView(const match3::Explosion& explosion);

    StoneLayer& _stones;
    EffectsLayer& _effects;
};

}  // namespace game::board_view
