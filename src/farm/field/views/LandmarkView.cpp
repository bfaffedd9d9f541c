/*
 * Takes the frame from the Landmark's selectFrame for the target's level, and plays a change only
 * if the name differs from the last.
 */
#include "farm/field/views/LandmarkView.h"

#include "farm/field/objects/BuildingBase.h"

namespace game::farm {

std::string LandmarkView::getInitAnimName() const {
    return _landmark.selectFrame(_bld.info(), targetLevel());
}

void LandmarkView::targetChanged(BuildingBase* target) {
    if (const std::string frame = getInitAnimName(); std::exchange(_lastFrame, frame) != frame) {
        playCreateAnimation(frame + "_create");
        _bld.viewUpdated();
    }
    // Outside the frame check, so a target that leaves the frame unchanged still makes the piece
    // clickable.
    if (target && _landmark.takesTapsForTarget) {
        _bld.clickable = true;
    }
}

}  // namespace game::farm
