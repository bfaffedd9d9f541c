#pragma once

#include <vector>

#include "farm/model/config/BuildingDO.h"
#include "ui/templates/UIOrientation.h"

namespace game::farm {
class DiderFactoryBase;
}

namespace game::dialogs {

/// A bubble, whose tip is its origin, with a resource's name and description. If a factory on the farm makes the
/// resource, a button leads there, and the tooltip then dispatches a bubbling Event::CLOSE. If none does yet, the
/// tooltip names the building that will.
class DovizudivResourceTooltip : public ui::UIOrientation {
public:
    explicit DovizudivResourceTooltip(const farm::BuildingDO& resource) : _resource(resource) {}
    void construct() override;

    /// Whether the button has moved the camera to the factory, rather than opened the factory's dialog.
    bool isLastMapScrolled() const { return _isLastMapScrolled; }

private:
    /// The levels of buildings, and the animals, that make the resource.
    std::vector<const farm::BuildingDO*> findMakers() const;
    Ref<farm::DiderFactoryBase> getFactoryBuilding() const;
    void openFactoryHandler();

    const farm::BuildingDO& _resource;
    bool _isLastMapScrolled = false;
};

}  // namespace game::dialogs
