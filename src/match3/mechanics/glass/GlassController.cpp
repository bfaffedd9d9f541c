/*
 * Reacts to a hit stone by queueing a puddle action when the stone is a glass that the hit has
 * destroyed. A glass that survives leaves nothing.
 */
#include "match3/mechanics/glass/GlassController.h"

#include "match3/board/GameStone.h"
#include "match3/explosions/Explosion.h"
#include "match3/mechanics/glass/CreatePuddleActionAction.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

const ClassInfo& GlassController::info() {
    static const ClassInfo info = ClassInfo::of<GlassController, Object>("match3.mechanics.glass.GlassController")
                                      .inject(&GlassController::_timeline);
    return info;
}

void GlassController::updatePuddle(Explosion* explosion) {
    const GameStone* stone = explosion->stone();
    if (stone->ownKind() == StoneType::GLASS && stone->getInfo().isDestroyed()) {
        // The action takes the position, not the stone, so it does not depend on the stone staying
        // alive.
        _timeline->addAction(make<CreatePuddleActionAction>(Position{stone->posX(), stone->posY()}), 0);
    }
}

}  // namespace game::match3
