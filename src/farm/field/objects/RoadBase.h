#pragma once

#include "farm/field/objects/BuilderObjectBase.h"

namespace game::farm {

/// A piece that lies flat on the road layer. Its children are its picture.
class RoadBase : public BuilderObjectBase {
public:
    using BuilderObjectBase::BuilderObjectBase;

    Layer getLayer() const override { return Layer::Roads; }
    /// Chooses the picture by the sides on which the road goes on.
    virtual void updateSprite(bool /*left*/, bool /*right*/, bool /*top*/, bool /*bottom*/) {}
};

}  // namespace game::farm
