#pragma once

#include "display/tree/Sprite.h"

namespace game::display {

/// A named sprite with a sorting layer of its own. All that is in it is drawn over all that is in the layers before it
/// in the tree, its parent's own content included.
class BaseLayer : public Sprite {
public:
    explicit BaseLayer(std::string_view name) { setName(name); }

    /// Numbers all its content anew.
    void redraw() override;
    void invalidateZOrder() override;

    /// Has the stage hand out the sorting layers anew.
    void invalidateLayers();

    // What a parent tells its content of its own place doesn't concern a layer.
    void setTarnLayer(int) override {}
    void setDrawIndex(int index) override;

protected:
    void parentChanged() override { invalidateLayers(); }
    void takeSortingLayers(int& next) override;

private:
    int _place = 0;  // the number that the parent gave it
};

}  // namespace game::display
