/*
 * Measures a cycle in frames of the timeline, not by the clock: the frame at the start of the
 * cycle is kept, and the frames since then times FRAME_TIME give the seconds.
 */
#include "match3/timeline/CycleLimit.h"

#include <utility>

#include "match3/timeline/GameTimeline.h"
#include "platform/base/Log.h"

namespace game::match3 {

const ClassInfo& CycleLimit::info() {
    static const ClassInfo info =
        ClassInfo::of<CycleLimit, Object>("match3.timeline.CycleLimit").inject(&CycleLimit::_timeline);
    return info;
}

void CycleLimit::executeCycleStartMechanic() {
    _startFrame = _timeline->currentFrame();
}

bool CycleLimit::hasLasted(int seconds) const {
    return (_timeline->currentFrame() - _startFrame) * GameTimeline::FRAME_TIME >= seconds;
}

bool CycleLimit::allowsCascades() {
    if (!hasLasted(LONGEST_CASCADE)) {
        return true;
    }
    // The flag isn't reset when a cycle starts, so the warning comes once per object, not per
    // move.
    if (!std::exchange(_isReported, true)) {
        log::warning("a move of this level has gone on for {} seconds and is cut short", LONGEST_CASCADE);
    }
    return false;
}

}  // namespace game::match3
