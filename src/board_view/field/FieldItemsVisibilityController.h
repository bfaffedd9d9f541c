#pragma once

#include <optional>
#include <vector>

#include "board_view/field/ClipLayers.h"
#include "match3/generation/Area.h"
#include "platform/base/ClassInfo.h"
#include "platform/geom/Point.h"

namespace game::match3 {
class FieldTable;
}

namespace game::board_view {

class PostersLayer;

/// Tells the layers which cells of a large board are in the window, and fades those at its edges while the board pans.
/// Only the cells of the last window and of the new one are visited.
class FieldItemsVisibilityController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Registers the layer for each clip-layer interface that it implements; other objects are ignored. Layers must
    /// live as long as the level.
    void addLayer(Object& layer);
    void addAlphaClipLayer(IAlphaClipLayer& layer) { _clipAlphaLayers.push_back(&layer); }
    void addVisibilityClipLayer(IVisibleClipLayer& layer) { _clipVisibleLayers.push_back(&layer); }

    /// Sets the layers' current offset in pixels.
    void setFieldAnimation(Point offset);
    /// False while the board pans: then steps within the same cells only change alphas.
    void toogleVisibility(bool value);
    /// Revisits all cells; call after some have changed places.
    void globalValidate();

    /// Whether any of the cell is in the window.
    bool visiblePosition(int posX, int posY) const { return _window && _window->contains(posX, posY); }

private:
    void checkNewCameraCoordinates(bool isPanning);
    void validateCurrentArea(const match3::Area& area, bool onlyAlpha);
    void updateCurrentLayers(bool onlyAlpha);

    match3::FieldTable* _table = nullptr;
    PostersLayer* _posters = nullptr;
    std::vector<IAlphaClipLayer*> _clipAlphaLayers;
    std::vector<IVisibleClipLayer*> _clipVisibleLayers;
    // The layers that are updated in this pass.
    std::vector<IAlphaClipLayer*> _currentClipAlphaLayers;
    std::vector<IVisibleClipLayer*> _currentClipVisibleLayers;

    Point _offset;
    std::optional<match3::Area> _window;  // in whole cells, from the first check on
    bool _visibility = true;
};

}  // namespace game::board_view
