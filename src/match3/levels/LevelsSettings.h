#pragma once

#include <string>

#include "match3/levels/StartBoosterDataSource.h"
#include "platform/base/Object.h"
#include "platform/util/Md5Extension.h"

namespace game::match3 {

/// The game's settings for all levels.
class LevelsSettings : public Object {
public:
    /// The player's A/B test group: some levels have separate files for it.
    int testAB = 0;
    std::string levelSalt = Md5Extension::integritySalt;
    /// The social network that the game runs in.
    std::string platform;
    /// In the level editor nothing is reported and no praise is shown.
    bool isEditor() const { return platform == "EDITOR"; }
    /// Levels are being tested: a boss whose settings say "speedUp" plays fast.
    bool testGame = false;
    /// The cells at which a boss throws are marked.
    bool showMarkForCell = false;
    /// Unless empty, overrides the levels' mechanics mode: "dynamic" or "old".
    std::string FORCE_MECHANICS_MODE;
    /// The default for levels that list no start boosters.
    StartBoosterDataSource startBoosters = StartBoosterDataSource::usual();
};

}  // namespace game::match3
