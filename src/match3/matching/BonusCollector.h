// Decides which bonus a match earns.
#pragma once

#include <span>

#include "match3/matching/MatchShapes.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class Combination;

class BonusCollector : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// That of the first shape which the match has; NONE for none.
    const StoneEffect* getBonus(const Combination& combination) const;

protected:
    /// The shapes that earn a bonus, the most valuable first.
    virtual std::span<const BonusShape> effectsCheckers() const;
};

}  // namespace game::match3
