#pragma once

#include "match3/board/LevelCounter.h"

namespace game::player {

/// Tells what a level's counter has gained since it was last looked at, so that nothing is counted twice. Levels are
/// told apart by a random "version", which is stamped into a counter that has none.
class LevelCounterGrowth {
public:
    /// The whole counter the first time that it is seen.
    Ref<match3::LevelCounter> takeDifference(match3::LevelCounter& counter);

private:
    Ref<match3::LevelCounter> _previous;
};

}  // namespace game::player
