#pragma once

#include "match3/mechanics/CycleMechanics.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class GameTimeline;

/// Ends cycles that would go on for ever, as where a cell lets in only one colour, or nothing but bombs. Whether a
/// level has such cycles can't be read from its file. The longest cycles of well-formed levels take nearly a minute,
/// and must never be cut.
///
/// What is held back goes on with the next move.
class CycleLimit : public Object, public ICycleStartController {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    // Seconds from the start of a cycle.
    static constexpr int LONGEST_CASCADE = 180;
    static constexpr int LONGEST_FALL = 210;

    /// Whether matches that fell together and bombs that wait still explode. When they don't, the board fills up.
    bool allowsCascades();
    /// Whether new stones may still fall in. Bonuses that set each other off as they enter stop only when no more
    /// enter.
    bool allowsFalls() const { return !hasLasted(LONGEST_FALL); }

    bool doExecuteCycleStart(CycleMode, LevelStatus) override { return true; }
    void executeCycleStartMechanic() override;

private:
    bool hasLasted(int seconds) const;

    GameTimeline* _timeline = nullptr;
    int _startFrame = 0;
    bool _isReported = false;
};

}  // namespace game::match3
