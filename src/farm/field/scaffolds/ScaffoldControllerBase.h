#pragma once

#include <string>
#include <vector>

#include "farm/field/objects/BuilderObjectBase.h"
#include "platform/base/Delegate.h"

namespace game::farm {

class BuildingBase;

/// One side of a fence or a scaffold, in tiles from the building's origin.
struct BorderPathItem {
    Point from;
    Point to;
    int sortPriority = 0;
};

/// A further piece of a scaffold.
struct ExtraItem {
    const BuildingDO* info = nullptr;
    float x = 0;
    float y = 0;
    int sortPriority = 0;
    /// "START" or "FINISH": whether it is shown while the work goes on, or when that is done.
    std::string phase = {};
};

/// Puts the pieces of a building's scaffold on the field, and takes them away. This base has none.
class ScaffoldControllerBase : public Object {
public:
    explicit ScaffoldControllerBase(const Ref<BuildingBase>& target) : _target(target) {}

    virtual void create(bool /*animate*/) {}
    /// The construction's time is over.
    virtual void finished(bool /*playAnimation*/) {}
    /// Calls back exactly once, and removes the pieces. The building drops the controller right after this call.
    virtual void playDestroyAnimation(const Delegate<void()>& onFinish);
    virtual void destroyScaffold();

protected:
    Weak<BuildingBase> _target;
    std::vector<Ref<BuilderObjectBase>> _elements;
};

}  // namespace game::farm
