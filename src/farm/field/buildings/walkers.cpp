/*
 * Drives the chickens in an endless cycle and gives the heroine her view. construct() starts a
 * timer, the timer calls randomMove(), a walk ends in endMoveAnimation(), and that starts the
 * timer again. Each way out of a step must therefore either begin a walk or call delayMove(), or
 * the chicken stops for good.
 */
#include "farm/field/buildings/walkers.h"

#include "farm/field/BuilderField.h"
#include "farm/field/views/DiderCharacterView.h"
#include "farm/model/roads/Pathfinder.h"
#include "platform/tween/Delayed.h"
#include "platform/util/ArrayUtils.h"

namespace game::farm {

Ref<BaseObjectView> DiderCharacter::createView() {
    return make<DiderCharacterView>(*this);
}

TestChicken::TestChicken(Ref<FarmBuilding> data) : MovableBase(std::move(data)) {
    _speed = 0.8F;
}

void TestChicken::construct() {
    MovableBase::construct();
    delayMove();
}

void TestChicken::delayMove() {
    tween::Delayed::call(ArrayUtils::randRange(2, 7), this, &TestChicken::randomMove);
}

void TestChicken::randomMove() {
    // A chicken that is no longer on a field ends its cycle here, as no new timer is started.
    if (!builderField()) {
        return;
    }
    const RoadLayer& roads = builderField()->getRoadLayer();
    const RoadCell* const start = roads.getRoadCell({isoX, isoY});
    const RoadCell* const target = roads.getRandomRoadCell();
    const auto path = start && target ? Pathfinder::getPath(*start, *target) : std::nullopt;
    if (path && !path->empty()) {
        initMove(*path, false);
    } else {
        // Without a start cell, a target or a path, the chicken rests and tries again later with a
        // new random target.
        delayMove();
    }
}

void TestChicken::initMoveAnimation(Point from, Point to) {
    MovableBase::initMoveAnimation(from, to);
    if (animation::SkeletalAnimationClip* const clip = getClip()) {
        // A clip that is already walking isn't restarted, so the stride runs on when the next
        // stretch begins. The direction is still set for each stretch.
        if (clip->animationName() != "chickenMove") {
            clip->gotoAndPlay("chickenMove");
        }
        clip->setScaleX(facing(from, to));
    }
}

void TestChicken::endMoveAnimation() {
    MovableBase::endMoveAnimation();
    if (getClip()) {
        getClip()->gotoAndPlay("chickenIdle");
    }
    // Stands outside the check for a clip, so the cycle goes on even if there is none.
    delayMove();
}

}  // namespace game::farm
