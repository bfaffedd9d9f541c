#pragma once

#include <string>
#include <vector>

#include "player/tutorial/TutorialActionsData.h"

namespace game::player {

struct TutorialStepData {
    /// Chooses the class that runs the steps. With `replay`, it is the key under which the user record notes the
    /// completion.
    std::string tutorialType;
    int level = 0;
    int maxLevel = 0;               ///< the farm's first tutorial starts only below this level
    bool startImmediately = false;  ///< the tutorial may take over a state switch at once
    bool skip = false;              ///< the skip button is offered
    int replay = 0;  ///< repeat period of the start-booster tutorials; tells farm lessons of a type apart
    std::vector<TutorialActionsData> actions;
};

struct TutorialData {
    int id = 0;
    int step = 0;
    int enable = 0;  ///< the tutorial runs only when this is above 0
    int testAB = 0;  ///< the A/B group whose variant of the texts is tried first
    int level = 0;   ///< the level that it runs on, or from which it may start
    TutorialStepData stepData;
};

/// All tutorials: the list "tutorialConfig" of the game configuration.
class TutorialConfig {
public:
    /// A null value changes nothing. A malformed list is logged and leaves no tutorials.
    void parse(const Value& data);

    /// Shared, because a running tutorial outlives a new configuration.
    const std::vector<Ref<const TutorialData>>& listData() const { return _listData; }
    int lastLevelWithTutorial() const;

private:
    std::vector<Ref<const TutorialData>> _listData;
};

}  // namespace game::player
