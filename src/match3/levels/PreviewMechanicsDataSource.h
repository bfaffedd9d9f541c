#pragma once

#include <vector>

namespace game::match3 {

/// A help dialog and when it is due.
struct PreviewMechanicItemDataSource {
    /// The index of a camera in the level's list.
    int camera = 0;
    /// The id of the help dialog.
    int mechanic = 0;
    /// The number of moves after the camera has arrived.
    int move = 0;
    bool wasShown = false;
};

class PreviewMechanicsDataSource {
public:
    PreviewMechanicItemDataSource& addItem(int camera, int mechanic, int move) {
        return _items.emplace_back(PreviewMechanicItemDataSource{camera, mechanic, move});
    }

    /// The help that is due and was not shown yet; 0 for none.
    int getPreviewMechanicId(int currentCameraIndex, int currentMoveNumber) const;
    /// The help for a camera, whether already shown or not; null for none.
    const PreviewMechanicItemDataSource* getPreviewMechanicItemByCamera(int cameraIndex) const;
    void setMechanicAsWatched(int currentCameraIndex, int currentMoveNumber);
    const std::vector<PreviewMechanicItemDataSource>& getAllItems() const { return _items; }

private:
    std::vector<PreviewMechanicItemDataSource> _items;
};

}  // namespace game::match3
