#pragma once

#include <string_view>

#include "display/tree/DisplayObject.h"

namespace game::farm {

class BuildingBase;

/// How a building looks. The building owns its view, and shows the view's display object once the view has called
/// BuildingBase::viewUpdated(). This base shows nothing.
class BaseObjectView : public display::EventDispatcher {
public:
    explicit BaseObjectView(BuildingBase& building) : _bld(building) {}

    virtual void initView() {}
    /// Called twice a second.
    virtual void tick() {}
    /// The building's record has changed.
    virtual void change() {}

    /// Its origin is the front corner of the building's footprint.
    virtual Ref<display::DisplayObject> getDisplay() const { return nullptr; }
    /// The seconds of the animation that is named like the building's frame plus this suffix; 0 without one.
    virtual float getAnimLength(std::string_view /*suffix*/) const { return 0; }

protected:
    BuildingBase& _bld;
};

}  // namespace game::farm
