#pragma once

#include <map>
#include <optional>
#include <string>

#include "match3/levels/DataSources.h"
#include "match3/levels/LocationManager.h"

namespace game::match3 {

class LevelArchives;
class LevelsSettings;

/// Finds levels in the archives of their chapters and answers queries about them. Levels above 100000 are bonus levels,
/// those above 200000 events too.
///
/// A failure to read a level throws a std::runtime_error that names the level and the fault. Queries about a level's
/// kind don't fail: a broken one is logged once and counts as an ordinary level.
class LevelsManager : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    // Archives.

    static std::string getLibForLocation(const LocationData& location);
    std::string selectLibForLevel(int level) const;
    bool hasLevelsForLocation(std::string_view libId) const;
    bool hasLevel(int level) const;
    /// The player's A/B test group may have a file of its own.
    std::string getLevelFilenName(int level) const;
    /// Forgets the cached kinds of the location's levels.
    void removeLibForLocation(const LocationData& location);

    // Levels.

    /// The level's body. With `chechHash` it is always read again.
    const std::string& getLevelData(int level, bool chechHash);
    /// For inspection only; to play the level, parse the body into a separate model. Valid until another level is asked
    /// for.
    const DataSources& getLevelDataSources(int level);
    const LevelRequirements& getLevelRequirements(int level) { return getLevelDataSources(level).requirements; }
    const StartBoosterDataSource& getLevelStartBoosters(int level);

    /// 0 normal, 1 hard, 2 super hard.
    int getLevelDifficulty(int level) { return kindOf(level).difficulty; }
    bool isBossLevel(int level) { return kindOf(level).isBossFight; }
    bool isBossAILevel(int level) { return kindOf(level).isBossAI; }
    static bool isBonusLevel(int level) { return level > 100'000; }
    static bool isEventLevel(int level) { return level > 200'000; }

private:
    struct Kind {
        int difficulty = 0;
        bool isBossFight = false;
        bool isBossAI = false;
    };

    /// The cached kinds of an archive's levels.
    struct Kinds {
        /// The archive's own list of level kinds; null if it has none.
        Value list;
        std::map<int, Kind> ofLevels = {};
    };

    struct LastLevel {
        int level;
        std::string body;
        std::optional<DataSources> data = {};
    };

    int numberInArchive(int level) const;
    Kind kindOf(int level);
    Value readList(const std::string& archive) const;
    Kind readKind(int level, const Value& list);

    LevelArchives* _archives = nullptr;
    LocationManager* _locations = nullptr;
    LevelsSettings* _settings = nullptr;

    std::optional<LastLevel> _last;
    std::map<std::string, Kinds, std::less<>> _archiveKinds;
};

}  // namespace game::match3
