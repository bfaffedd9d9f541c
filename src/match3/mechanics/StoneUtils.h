#pragma once

namespace game::match3 {

class GameCell;
class GameStone;
class StoneType;
struct BossBlockerDataParams;

/// Puts blockers on stones and cells. In a conflict, the older layer or the stone's type is replaced.
struct StoneUtils {
    StoneUtils() = delete;

    static void updateParams(GameStone* stone, GameCell* cell, const BossBlockerDataParams& updatedParams);

    /// Accepts a null stone.
    static void setRegularTypeIfNeed(GameStone* stone);
    static void defaultStoneType(GameStone* stone);

    // Kinds that can't be under such a layer.

    static bool isNotInteractionWithInkElement(const StoneType* type);
    static bool isNotInteractionWithSand(const StoneType* type);
    static bool isNotInteractionWithInk(const StoneType* type);
};

/// A stone that sand may fill, and how far.
struct FillStone {
    GameStone* stone;
    int level;
};

}  // namespace game::match3
