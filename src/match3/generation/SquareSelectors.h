// What flying bonuses aim at first.
#pragma once

#include <string_view>
#include <vector>

#include "match3/generation/Selectors.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class AbstractStonePathfinder;
class BossAIController;
class CameraController;
class CellColor;
class GameField;
class LevelCompleteController;
class RandomGenerator;
class StoneEffect;

struct SelectorParams {
    /// The bonus stone; null for none.
    const GameStone* stone = nullptr;
    /// The stone that it was swapped with.
    const GameStone* otherStone = nullptr;
    /// The colour that it spreads.
    const CellColor* cellColor = nullptr;
    bool isRocket = false;
    /// The effect that the targets will get.
    const StoneEffect* effect = nullptr;
};

/// Makes lists for FieldTable::prioritySelector(): pieces that serve a goal come before blockers, blockers before plain
/// stones. A list is valid only for the current state of the board.
class SquareSelectors : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    using Selectors = std::vector<AnySelector>;

    /// For squares and rockets.
    Selectors getSelectors(const SelectorParams& params);
    /// For boosters that are placed before a level begins.
    Selectors getStartBoostersSelectors();

private:
    bool needKeyDestroy() const;
    /// Whether the level has such a goal.
    bool hr(std::string_view requirementType, std::string_view subType = {}) const;
    void addColors(const SelectorParams& params, Selectors& list) const;

    LevelCompleteController* _lCController = nullptr;
    RandomGenerator* _random = nullptr;
    BossAIController* _bossAIController = nullptr;
    GameField* _field = nullptr;
    CameraController* _camera = nullptr;
    AbstractStonePathfinder* _fallController = nullptr;
};

}  // namespace game::match3
