/*
 * Plays the eating clip at the stone's position, with a copy of the stone's picture in the clip's
 * slot and the original hidden.
 */
#include "board_view/mechanics/wolf/wolfEffects.h"

#include "board_view/effects/EffectKit.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/GameStone.h"
#include "match3/explosions/Explosion.h"

namespace game::board_view {

void effectWolfEatChild(EffectKit& kit, const match3::Explosion& explosion) {
    const EffectKit::Clip clip = kit.showEffect("wolf_eat_stone", pointOf(*explosion.stone()));
    // Without a wrapper or a view there is nothing to copy, and the clip plays with its slot left
    // as it is.
    if (StoneWrapper* const prey = kit.stones->getStoneWrapper(explosion.stone()); prey && prey->view()) {
        clip->slot("containerStone")->addChild(prey->clone());
        prey->setVisible(false);  // the wrapper is removed when the stone explodes
    }
}

}  // namespace game::board_view
