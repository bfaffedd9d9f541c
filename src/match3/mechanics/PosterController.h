#pragma once

#include <vector>

#include "platform/base/Object.h"

namespace game::match3 {

class GameCell;
class Poster;

/// Uncovers posters.
class PosterController : public Object {
public:
    virtual void setupSource() {}
    /// The cell lost its last ice.
    virtual void hitPostersAtCell(GameCell*) {}

    /// Those that were placed on the board, also when they have been cleaned.
    const std::vector<Poster*>& allPosters() const { return _allPosters; }

protected:
    std::vector<Poster*> _allPosters;
};

}  // namespace game::match3
