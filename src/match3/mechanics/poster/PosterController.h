#pragma once

#include <vector>

#include "platform/base/ClassInfo.h"

namespace game::match3 {

class GameCell;
class GameField;
class GameTimeline;
class Poster;
class RandomGenerator;
struct FieldBuilderDO;

/// Chooses as many of the level's posters as its goal asks for, none overlapping another, and lets each explode when
/// the last ice over it has broken.
class PosterController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Where too few posters fit, the board's goal is lowered to what there is.
    void setupSource();
    /// Looks anew at the ice over all posters, after it has moved. One that is free now explodes.
    void setPostersToField();
    /// Called when the cell has lost its last ice.
    void hitPostersAtCell(GameCell* cell);
    /// A boss has covered the cell again.
    void spawnBlockerToCell(GameCell* cell);

    /// All posters placed on the board, including cleared ones.
    const std::vector<Poster*>& allPosters() const { return _allPosters; }
    int getCountDirtyPosters() const;

private:
    std::vector<Poster*> getPosters() const;
    void choosePosters(std::vector<Poster*> candidates, int wanted);
    void selectedPostersToDeploy(const std::vector<Poster*>& candidates, int wanted);
    void anomalySelectPostersToDeploy(const std::vector<Poster*>& candidates);
    bool overlapsPlaced(const Poster& poster) const;
    void explode(Poster* poster);

    GameField* _field = nullptr;
    GameTimeline* _timeline = nullptr;
    FieldBuilderDO* _builderDO = nullptr;
    RandomGenerator* _random = nullptr;

    std::vector<Poster*> _allPosters;
};

}  // namespace game::match3
