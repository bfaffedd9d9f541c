#pragma once

#include <span>
#include <vector>

#include "platform/base/ClassInfo.h"
#include "platform/base/Object.h"

namespace game::match3 {

class Combination;
class GameField;
class GameStone;
class StoneCounter;
class StoneEffect;
class StoneType;

/// Works out the bonuses of a swipe. A path that begins with a bonus spreads it over its plain stones; any other path
/// ends in a bomb. While the path is drawn, its stones really carry these effects, as a preview.
class SwipeBonusController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Replaces the preview by that of this path.
    void updateBonuses(std::span<GameStone* const> path);
    /// Takes the preview off its stones.
    void resetBonuses();
    /// The stones whose look the last updateBonuses() or resetBonuses() changed.
    const std::vector<GameStone*>& changedStones() const { return _changedStones; }
    /// The first colour in the path; null while it has only stones without one. A stone keeps its own whatever the
    /// preview shows on it: an ice cream would hide it.
    const StoneType* colorOf(std::span<GameStone* const> path) const;

    /// Makes a swipe's combination ready to explode: a spread bonus stays for good, and the bomb joins its stones.
    void updateCombination(Combination* combination);

    /// Forgets all stones without touching them, for a clone whose board was replaced.
    void resetListsClone();

private:
    void preview(GameStone* stone, const StoneEffect* effect);

    GameField* _field = nullptr;
    StoneCounter* _stoneCounter = nullptr;
    struct Preview {
        GameStone* stone;
        /// Null or NONE, which are counted differently. A replay has only the final path, so a preview leaves no trace.
        const StoneEffect* realEffect;
    };
    std::vector<Preview> _bonusList;
    std::vector<GameStone*> _changedStones;
};

}  // namespace game::match3
