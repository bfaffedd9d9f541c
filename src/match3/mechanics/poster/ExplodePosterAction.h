#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class Combination;
class Poster;

/// A poster that was uncovered leaves the board: the stones on it explode, and it is scored and counted.
class ExplodePosterAction : public BaseAction {
public:
    explicit ExplodePosterAction(Poster* poster) : _poster(poster) {}

    void execute() override;

private:
    Combination* createDestroyPosterCombination() const;

    Poster* _poster;
};

}  // namespace game::match3
