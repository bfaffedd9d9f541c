#pragma once

#include "farm/field/objects/MetaCharacter.h"

namespace game::farm {

/// The heroine, in the clothes that the player has chosen.
class DiderCharacter : public MetaCharacter {
public:
    using MetaCharacter::MetaCharacter;

private:
    Ref<BaseObjectView> createView() override;
};

/// A chicken: it rests for a few seconds, walks to some road cell that isn't under fog, and rests again.
class TestChicken : public MovableBase {
public:
    explicit TestChicken(Ref<FarmBuilding> data);
    void construct() override;

private:
    void initMoveAnimation(Point from, Point to) override;
    void endMoveAnimation() override;
    void delayMove();
    void randomMove();
};

}  // namespace game::farm
