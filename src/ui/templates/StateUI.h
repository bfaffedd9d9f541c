#pragma once

#include "ui/templates/UIOrientation.h"

namespace game::ui {

/// The base of the interface that a game state shows: the level's panels, the map's menu, the farm's menus.
class StateUI : public UIOrientation {
public:
    /// Whether the state wants its interface shown. A subclass may still hide it for reasons of its own.
    virtual void setShown(bool isVisible) {
        _isVisible = isVisible;
        setVisible(isVisible);
    }

protected:
    bool _isVisible = true;
};

}  // namespace game::ui
