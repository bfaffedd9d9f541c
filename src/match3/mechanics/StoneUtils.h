#pragma once

namespace game::match3 {

class GameCell;
class GameStone;
class StoneType;
struct BossBlockerDataParams;

/// Puts blockers on stones and cells. What can't stand together gives way: the older layer, or the kind of the stone.
struct StoneUtils {
    StoneUtils() = delete;

    static void updateParams(GameStone* stone, GameCell* cell, const BossBlockerDataParams& updatedParams);

    /// Null stays null.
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
