/*
 * Makes a matched craft stone of level 2 or more the bonus that its explosion creates, and turns
 * the movable stones of the child explosions into destroyed craft pieces that combine with it.
 */
#include "match3/mechanics/CraftController.h"

#include "match3/board/GameStone.h"
#include "match3/explosions/Explosion.h"
#include "match3/matching/Combination.h"

namespace game::match3 {

void CraftController::updateExplosion(Explosion* explosion, const Combination& combination) {
    GameStone* craft = explosion->stone();
    if (combination.fromBooster() || craft->ownKind() != StoneType::CRAFT || craft->level() < 2) {
        return;
    }
    explosion->createdBonus = craft;
    explosion->addDelaySec(0.2f);
    // Stones that can't move keep their kind, and their child explosion keeps its effect.
    for (Explosion* child : explosion->explosions) {
        GameStone* stone = child->stone();
        if (stone->isMovable()) {
            stone->silentExplode = true;
            stone->setStoneType(StoneType::CRAFT_DESTROYED);
            stone->setLevel(1);
            child->effect = ExplosionEffect::COMBINE_TWEEN;
        }
    }
}

}  // namespace game::match3
