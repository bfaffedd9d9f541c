#pragma once

#include "devtools/Command.h"
#include "match3/levels/LocationData.h"

namespace game::devtools {

/// The commands that win or open levels by server commands alone, and then show the map with the new progress.
class LevelCheats : public Object {
public:
    Commands commands();

private:
    void levelComplete(const Arguments& arguments);
    void openLevel(const Arguments& arguments);
    void levelTo(const Arguments& arguments);
    void winLevel(int level, int stars);
    void onReply(const Value& reply);
    void showProgress();

    Ref<const match3::LocationData> _location;  // to show afterwards; null reloads the current state
    int _previousStarLevel = 0;
    int _curLevel = 0;
    int _levelTo = 0;  // levels are won while _curLevel is below this
};

}  // namespace game::devtools
