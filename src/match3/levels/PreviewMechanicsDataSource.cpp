/*
 * Keeps a level's help dialogs and answers which one is due for a camera and a move. The caller
 * asks for the id first and then marks that moment as watched, after which the same query passes
 * over those entries.
 */
#include "match3/levels/PreviewMechanicsDataSource.h"

#include <algorithm>

namespace game::match3 {

int PreviewMechanicsDataSource::getPreviewMechanicId(int currentCameraIndex, int currentMoveNumber) const {
    const auto due = std::ranges::find_if(_items, [&](const PreviewMechanicItemDataSource& item) {
        return item.camera == currentCameraIndex && item.move == currentMoveNumber && !item.wasShown;
    });
    return due != _items.end() ? due->mechanic : 0;
}

const PreviewMechanicItemDataSource* PreviewMechanicsDataSource::getPreviewMechanicItemByCamera(int cameraIndex) const {
    const auto item = std::ranges::find(_items, cameraIndex, &PreviewMechanicItemDataSource::camera);
    return item != _items.end() ? &*item : nullptr;
}

void PreviewMechanicsDataSource::setMechanicAsWatched(int currentCameraIndex, int currentMoveNumber) {
    for (PreviewMechanicItemDataSource& item : _items) {
        // The old flag is kept by the OR, so a later call for another moment can't reset it. All
        // entries of the same camera and move are marked together, though the query returns only
        // the first.
        item.wasShown |= item.camera == currentCameraIndex && item.move == currentMoveNumber;
    }
}

}  // namespace game::match3
