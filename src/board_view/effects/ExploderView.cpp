#include "board_view/effects/ExploderView.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/field/FieldWrapper.h"
#include "display/tree/TweenProperties.h"
#include "match3/board/GameField.h"
#include "match3/board/GameStone.h"
#include "match3/timeline/BoardViews.h"
#include "platform/tween/Delayed.h"

namespace game::board_view {

using match3::Explosion;
using match3::GameStone;
using match3::StoneType;

namespace {

constexpr float COMBINE_SECONDS = 0.2F;

/// Whether the explosion got through to the stone itself.
bool isOpen(const Explosion& explosion) {
    const GameStone& stone = *explosion.stone();
    const bool isNet = explosion.netExploded && stone.countsAs() != StoneType::EMPTY_NET;
    return !isNet && !explosion.amberExploded && !explosion.sandExploded && !explosion.inkElementExploded &&
           !stone.isIndestructible();
}

}  // namespace

const ClassInfo& ExploderView::info() {
    static const ClassInfo info = ClassInfo::of<ExploderView, Object>("board_view.effects.ExploderView")
                                      .inject(&ExploderView::_views)
                                      .inject(&ExploderView::_field)
                                      .inject(&ExploderView::_wrapper)
                                      .inject(&ExploderView::_stones)
                                      .inject(&ExploderView::_effects)
                                      .postConstruct(&ExploderView::initialise);
    return info;
}

void ExploderView::initialise() {
    _views->add(this, &ExploderView::explode);
    _views->add(this, &ExploderView::combine);
    _views->add(this, &ExploderView::createStone);
}

void ExploderView::explode(const match3::ShowStoneExploisionViewAction& action) {
    const Explosion& explosion = *action.explosion;
    const GameStone& stone = *explosion.stone();
    _effects->showPrepareEffects(explosion);
    float delay = 0;
    if (!isOpen(explosion)) {
        _stones->updateStone(&stone);
        StoneWrapper* const wrapper = _stones->getStoneWrapper(&stone);
        if (wrapper && wrapper->view() && stone.notBlocked()) {
            wrapper->view()->blockersRemoved();
        }
    } else if (explosion.showView && !stone.duplicate && stone.ownKind() != StoneType::EMPTY) {
        delay = explodeStoneView(explosion);
    }
    if (explosion.spawnStone && !explosion.spawnStone->spawnCellColor) {
        _stones->findOrCreate(*explosion.spawnStone);
    }
    if (delay > 0) {
        tween::Delayed::call(delay, this, [this, &explosion] { _effects->showStoneEffect(explosion); });
    } else {
        _effects->showStoneEffect(explosion);
    }
}

/// Only some kinds have their effect wait for the stone's own animation.
float ExploderView::explodeStoneView(const Explosion& explosion) {
    const GameStone& stone = *explosion.stone();
    const float duration = _stones->explodeStone(stone);
    if (explosion.effect->waitForExplosion) {
        return duration;
    }
    const bool isLeft = stone.getLevel() != 0 && stone.ownKind() != StoneType::FLOWER;
    return stone.ownKind()->waitForExplosion && (!isLeft || stone.ownKind() == StoneType::PLATFORM_LEVER) ? duration
                                                                                                          : 0;
}

void ExploderView::combine(const match3::CombineStoneAction& action) {
    const GameStone* const bonus = action.explosion->createdBonus;
    if (!bonus) {
        return;
    }
    const Point place = CellsLayer::getPoint(bonus->posX(), bonus->posY());
    for (const Explosion* child : action.explosion->explosions) {
        StoneWrapper* const wrapper = _stones->getStoneWrapper(child->stone());
        if (wrapper && child->stone() != bonus && child->effect == match3::ExplosionEffect::COMBINE_TWEEN) {
            wrapper->setCurrentAnimator(nullptr);
            tween::to(wrapper, COMBINE_SECONDS, {{display::X, place.x}, {display::Y, place.y}})
                .ease(tween::Ease::QuadIn);
        }
    }
}

void ExploderView::createStone(const match3::CreateStoneWrapper& action) {
    if (action.stone->isDestroyed()) {
        return;
    }
    StoneWrapper* const wrapper = _stones->findOrCreate(*action.stone);
    if (wrapper && wrapper->view()) {
        wrapper->view()->playOnceAnimation();
    }
}

}  // namespace game::board_view
