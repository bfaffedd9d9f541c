#pragma once

#include <vector>

#include "platform/base/ClassInfo.h"

namespace game::match3 {

class Explosion;
class GameCell;
class GameField;
class GameStone;
class GameTimeline;
class ScoreController;

/// A column lies over a straight run of cells, which hold placeholders in place of stones. Explosions take levels off
/// it, mostly one for each tree of explosions, and while it stands it shields what lies behind it from lines, bombs and
/// ice creams. Its state is the ColumnData that its cells share.
class ColumnController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Throws std::invalid_argument for a column that leaves the board, isn't straight, or crosses another.
    void setupSource();

    /// Whether a column keeps the explosion from its stone.
    bool stopExplosion(Explosion* explosion);
    /// Called for each stone that is hit: takes a level off the column there.
    void update(Explosion* explosion);
    /// Call this when a stone's place becomes free. If a column still stands there, a placeholder takes the place.
    void updateType(GameStone* stoneRemoved);
    /// Whether the stone breaks as a piece of its cell's column. An empty stone becomes such a piece then.
    bool availableExplode(GameCell* cell, GameStone* stone);
    /// Appends the stones of all columns that the explosion's tree reaches.
    void findColumn(const Explosion& explosion, std::vector<GameStone*>& list) const;

private:
    void layOut(GameCell* head);
    GameCell* cellOf(const GameStone* stone) const;
    bool stopWave(const Explosion& explosion) const;
    bool checkExplsionRules(const GameCell& cell, const Explosion& explosion) const;
    void addColumnStones(const Explosion& explosion, std::vector<GameStone*>& list) const;

    GameField* _field = nullptr;
    GameTimeline* _timeline = nullptr;
    ScoreController* _scoreController = nullptr;

    /// The cells of all columns, destroyed ones too.
    std::vector<GameCell*> _columnCells;
};

}  // namespace game::match3
