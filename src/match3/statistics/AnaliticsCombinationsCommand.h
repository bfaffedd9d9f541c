#pragma once

#include "platform/base/ClassInfo.h"

namespace game::match3 {

class BonusCollector;
class CategoryLevels;
class Combination;
class ExploderEvent;
class HintsManager;
struct FieldBuilderDO;

/// Counts the matches of one swap in the level's statistics, before they explode: the bonuses that they earn, and
/// whether the player worked towards a goal or passed over a better move.
class AnaliticsCombinationsCommand : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void execute();

private:
    bool countBonus(const Combination& combination);
    bool servesGoal(Combination& combination) const;

    ExploderEvent* _event = nullptr;
    CategoryLevels* _statistics = nullptr;
    BonusCollector* _bonusCollector = nullptr;
    HintsManager* _hintsManager = nullptr;
    FieldBuilderDO* _builderDO = nullptr;
};

}  // namespace game::match3
