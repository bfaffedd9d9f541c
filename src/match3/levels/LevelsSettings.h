#pragma once

#include <string>

#include "match3/levels/StartBoosterDataSource.h"
#include "platform/base/Object.h"
#include "platform/util/Md5Extension.h"

namespace game::match3 {

/// What the game decides about all levels.
class LevelsSettings : public Object {
public:
    /// The group of the player: some levels have files of their own for it.
    int testAB = 0;
    std::string levelSalt = Md5Extension::integritySalt;
    /// The social network that the game runs in.
    std::string platform;
    /// Levels are built there: nothing is reported, and nobody is praised.
    bool isEditor() const { return platform == "EDITOR"; }
    /// Levels are being tested: a boss whose settings say "speedUp" plays fast.
    bool testGame = false;
    /// The cells at which a boss throws are marked.
    bool showMarkForCell = false;
    /// For levels that name none.
    StartBoosterDataSource startBoosters = StartBoosterDataSource::usual();
};

}  // namespace game::match3
