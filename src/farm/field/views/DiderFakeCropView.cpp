/*
 * Chooses the picture of an unbuilt plot from its configuration's name and its target's level, and
 * plays the creation animation when that picture changes. targetChanged() recomputes the frame and
 * stores it in _lastFrame. From playIdle() on, playActive() and onActiveComplete() keep calling
 * each other, with a random pause between, and read that same field.
 */
#include "farm/field/views/DiderFakeCropView.h"

#include <fmt/format.h>

#include <algorithm>

#include "farm/field/objects/BuildingBase.h"
#include "platform/tween/Delayed.h"
#include "platform/util/ArrayUtils.h"

namespace game::farm {

namespace {

/// The configurations NAME2_slot, NAME3_slot and so on, and their animations FRAME2_level0, FRAME2_level1...
struct PlotFamily {
    const char* name;
    int lastNumber;
    const char* frame;
    int lastLevel;
    /// The animation that all of them show from the last level on, if they share one.
    const char* sharedLastFrame = nullptr;
};

constexpr PlotFamily PLOT_FAMILIES[]{
    {"crop", 8, "crop", 1},
    {"field", 6, "field", 2, "field_level2"},
    {"gtree", 6, "garden", 4},
};

/// Whether the animation also has the variants FRAME_active1 and FRAME_active2.
bool hasActiveAnimations(std::string_view frame) {
    return frame == "crop3_level0" || frame == "crop4_level0" || frame == "crop6_level0";
}

}  // namespace

// The level is capped at the family's last one: "crop3_slot" with a target of level 4 gives min(4,
// 1) = 1, so "crop3_level1". "field5_slot" at level 2 gives the shared "field_level2". Without a
// target the level is 0.
std::string DiderFakeCropView::getInitAnimName() const {
    for (const PlotFamily& family : PLOT_FAMILIES) {
        for (int number = 2; number <= family.lastNumber; ++number) {
            if (_bld.infoView().name == fmt::format("{}{}_slot", family.name, number)) {
                const int level = std::min(targetLevel(), family.lastLevel);
                return level == family.lastLevel && family.sharedLastFrame
                           ? family.sharedLastFrame
                           : fmt::format("{}{}_level{}", family.frame, number, level);
            }
        }
    }
    return DiderDependedView::getInitAnimName();
}

void DiderFakeCropView::targetChanged(BuildingBase* /*target*/) {
    // The exchange stores the new frame even as it compares, so a new target that leads to the
    // same frame restarts nothing.
    if (const std::string frame = getInitAnimName(); std::exchange(_lastFrame, frame) != frame) {
        // A delayed call left from the old frame would otherwise break into the new animation.
        tween::Delayed::killCallsTo(this, &DiderFakeCropView::playActive);
        play(frame);
        _bld.viewUpdated();
        playCreateAnimation(frame + "_create");
    }
}

void DiderFakeCropView::playIdle() {
    DiderDependedView::playIdle();
    playActive();
}

void DiderFakeCropView::playActive() {
    // The active frames exist for level 0 alone, so the cycle ends by itself once the frame moves
    // on.
    if (_clip && hasActiveAnimations(_lastFrame)) {
        _clip->gotoAndPlay(fmt::format("{}_active{}", _lastFrame, randomInt(1, 2)), 1,
                           {this, &DiderFakeCropView::onActiveComplete});
    }
}

void DiderFakeCropView::onActiveComplete() {
    play(_lastFrame);
    tween::Delayed::call(ArrayUtils::randRange(2, 7), this, &DiderFakeCropView::playActive);
}

}  // namespace game::farm
