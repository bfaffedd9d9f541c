#pragma once

#include <map>
#include <string>
#include <string_view>

#include "platform/base/Object.h"

namespace game::match3 {

class LevelCounter;
class LevelRequirement;

/// Goals by the kind of stone that they are about.
using StoneCheckers = std::map<std::string, LevelRequirement*, std::less<>>;

/// Knows how a level stands.
class LevelCompleteController : public Object {
public:
    /// 0 while it goes on, 1 won, -1 lost, -2 without a move, -3 won by the boss, 3 waiting for a chest.
    virtual int getStatus() const { return 0; }
    virtual void resetCheckers() {}

    /// Whether the level has such a goal; the subtype may also be a stone's kind.
    virtual bool hasRequirment(std::string_view /*type*/, std::string_view /*subType*/) const { return false; }
    /// The goal of the player or of the boss; null for none.
    virtual LevelRequirement* getRequirmentByType(std::string_view /*requirementType*/, bool /*isPlayer*/) const {
        return nullptr;
    }
    /// What was once reached on a counter stays so.
    virtual bool checkRequirementComplete(const LevelRequirement&, const LevelCounter&, bool /*forModeTrigger*/) {
        return false;
    }
    virtual bool isRequirementComplete(const LevelRequirement&) const { return false; }

    /// The player's.
    virtual const StoneCheckers& stoneCheckers() const { return _noGoals; }
    /// Whether a kind is still asked for.
    virtual bool stoneActive(std::string_view /*kind*/, const StoneCheckers&) const { return false; }

private:
    StoneCheckers _noGoals;
};

}  // namespace game::match3
