#pragma once

#include "platform/base/ClassInfo.h"

namespace game::match3 {

class BossAIController;
class CellColor;
class ChestController;
class Explosion;
class GameField;
class GameStone;
class GameTimeline;
class LevelCounter;
class ScoreController;

/// An explosion takes the colour of the painted cells that its stones stand on, and paints the cells that it hits.
/// Where both colours meet, that of the side whose move it is wins. The counters of the two colours' names hold how
/// many cells each has.
class CellColorController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void setupSource();
    /// Counts the cells of both colours anew.
    void updateCountOnField();

    /// For the root of a match: settles which of its explosions may take a colour from their cells.
    void updateExplosion(Explosion* explosion);
    /// Called when an explosion reaches a cell.
    void update(Explosion* explosion);
    /// The colour that a bonus carries on; null for none. Either explosion may be null.
    const CellColor* distributeColorExplosion(Explosion* parent, Explosion* child) const;

    /// LIGHT when the last explosion of a player's move painted it, else null.
    const CellColor* getLastClolor() const { return _lastClolor; }

private:
    class Mix;

    const CellColor* checkStone(const GameStone* stone) const;
    const CellColor* offeredColor(const Explosion& explosion) const;
    bool disableCreateColor(int posX, int posY, bool checkNet) const;
    void updateDisableCreateColor(Explosion& explosion) const;
    const CellColor* colorExplosion(const Explosion& explosion) const;
    void addColorsOfSiblings(const Explosion& explosion, Mix& mix) const;
    void setCellColor(Explosion* explosion, const CellColor* color);

    GameField* _field = nullptr;
    GameTimeline* _timeline = nullptr;
    LevelCounter* _counter = nullptr;
    ChestController* _chestController = nullptr;
    BossAIController* _bossAIController = nullptr;
    ScoreController* _scoreController = nullptr;

    const CellColor* _lastClolor = nullptr;
    /// Whether the level has coloured cells, or chests that bring some.
    bool _haveColors = false;
};

}  // namespace game::match3
