#pragma once

#include "platform/base/ClassInfo.h"

namespace game::match3 {

class Explosion;
class GameTimeline;

/// Leaves a puddle where a glass breaks.
class GlassController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Called for each stone that was hit.
    void updatePuddle(Explosion* explosion);

private:
    GameTimeline* _timeline = nullptr;
};

}  // namespace game::match3
