#pragma once

#include "display/tree/Sprite.h"

namespace game::display {

/// A named sprite with a sorting layer of its own. All that is in it is drawn over all that is in the layers before it
/// in the tree, its parent's own content included.
class BaseLayer : public Sprite {
public:
    explicit BaseLayer(std::string_view name) { setName(name); }

    /// Reassigns the draw indices of all its content.
    void redraw() override;
    void invalidateZOrder() override;

    /// Asks the stage to reassign the sorting layers.
    void invalidateLayers();

    // A layer ignores the sorting layer that its parent passes down.
    void setTarnLayer(int) override {}
    void setDrawIndex(int index) override;

protected:
    void parentChanged() override { invalidateLayers(); }
    void takeSortingLayers(int& next) override;

private:
    int _place = 0;  // the draw index that the parent gave it
};

}  // namespace game::display
