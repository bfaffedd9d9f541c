/*
 * Shows a finish or portal as one clip at a time over a fixed ground picture. updateView() picks
 * the idle clip from the motion data, and effects replace it through createView(), then schedule
 * updateView() to bring it back. The motion data is held by reference and read anew each time, so
 * key changes appear with the next update. A single counter text is handed from clip to clip.
 */
#include "board_view/mechanics/motion/MotionView.h"

#include <fmt/format.h>

#include <algorithm>

#include "board_view/graphics/StoneAssets.h"
#include "board_view/graphics/createCounterText.h"
#include "match3/board/MotionData.h"
#include "platform/base/Utf8.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "services/sound/SoundManager.h"

namespace game::board_view {

using match3::MotionData;
using tween::Delayed;

// Relies on the order of the enum: the types that have a view must lie between these two.
bool MotionView::exists(const MotionData& data) {
    return data.motionType >= MotionData::FINISH && data.motionType <= MotionData::PORTAL_OUT;
}

void MotionView::construct() {
    // The text must exist before updateView(), which sets it and hangs it into the clip. The yard
    // is added before the first clip, so it lies beneath.
    _textFied = createCounterText(24, 0x591B0B, 0xFFF3C4);
    createYard();
    updateView();
}

void MotionView::dispose() {
    tween::Tweens::killTweensOf(this);
    _textFied->removeFromParent(true);
    Sprite::dispose();
}

/// Adds the ground under the view, which covers all of its cells.
void MotionView::createYard() {
    const match3::Direction* const pivot = _data.portalPivot ? _data.portalPivot : match3::Direction::EMPTY;
    // A pivot of (1, 0) gives "motion_yard_2x1"; the sign doesn't matter.
    const Ref<display::Image> yard = StoneAssets::getInstance()->getImage(
        fmt::format("motion_yard_{}x{}", 1 + std::abs(pivot->x), 1 + std::abs(pivot->y)));
    addChild(yard);
}

float MotionView::createView(const std::string& id) {
    constexpr std::string_view TEXT_LAYER = "30";
    // A return to idle left over from an earlier effect would otherwise cut the new clip short.
    Delayed::killCallsTo(this, &MotionView::updateView);
    if (_view) {
        _view->clean();
    }
    _view = make<EffectAnimation>(id, true);
    addChild(_view);
    if (Sprite* const slot = _view->slot(TEXT_LAYER)) {
        slot->addChild(_textFied);
    }
    return _view->totalTime();
}

void MotionView::updateView() {
    const int keys = std::max(_data.keyCount, 0);
    _textFied->setText(keys > 0 ? std::to_string(keys) : "");
    // An entry has just two looks: with 3 keys left it uses level 1, with none level 0.
    createView(_data.motionType == MotionData::FINISH ? "motion_finish"
               : _data.motionType == MotionData::PORTAL_OUT
                   ? "motion_portal_out"
                   : fmt::format("motion_portal_in_lvl_{}", std::min(keys, 1)));
}

/// Plays an animation, mirrored if the clip has a mirrored version. Stones that don't turn round have none.
float MotionView::playEffect(std::string_view name, std::string_view postfix, bool fliped) {
    constexpr float CUT_SHORT = 0.05F;
    const std::string mirrored = fmt::format("{}_fliped{}", name, postfix);
    const bool isMirrored = fliped && StoneAssets::getInstance()->armatures()->exists(mirrored);
    const float seconds = createView(isMirrored ? mirrored : fmt::format("{}{}", name, postfix));
    // Must follow createView(), which cancels pending returns. A clip of 1 second gives way to the
    // idle one after 0.95.
    Delayed::call(seconds - CUT_SHORT, this, &MotionView::updateView);
    return seconds;
}

float MotionView::portalEffect(std::string_view postfix, bool fliped) {
    const bool isEntry = _data.motionType == MotionData::PORTAL_IN;
    return playEffect(isEntry ? "motion_portal_in_effect" : "motion_portal_out_effect", postfix, fliped);
}

float MotionView::finishEffect(const match3::Direction* direction, std::string_view postfix, bool fliped) {
    return playEffect(fmt::format("motion_finish_{}_effect", utf8::lowerCase(direction->name)), postfix, fliped);
}

void MotionView::explode() {
    // Each hit restarts the wait, so hits less than 0.1 seconds apart give one reaction.
    Delayed::killCallsTo(this, &MotionView::pauseExplode);
    Delayed::call(0.1, this, &MotionView::pauseExplode);
}

void MotionView::pauseExplode() {
    constexpr float CUT_SHORT = 0.2F;
    // The count is read after the wait, so it includes the keys that arrived during it.
    const float seconds = createView(fmt::format("motion_portal_in_destroy_lvl_{}", std::clamp(_data.keyCount, 0, 1)));
    _sounds.playSound("stonemask_unlock");
    Delayed::call(seconds - CUT_SHORT, this, &MotionView::updateView);
}

}  // namespace game::board_view
