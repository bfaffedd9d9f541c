/*
 * Turns a level number into an archive and a file name, then reads, checks and parses that file.
 * Two caches save work: _last holds the body of the level read last and, once asked for, its
 * parsed data, while _archiveKinds keeps the difficulty and boss flags per archive. Kinds come
 * from the archive's own list if it has one, otherwise from parsing the level, which replaces
 * _last.
 */
#include "match3/levels/LevelsManager.h"

#include <fmt/format.h>

#include <stdexcept>

#include "match3/levels/LevelArchives.h"
#include "match3/levels/LevelFile.h"
#include "match3/levels/LevelsSettings.h"
#include "platform/base/Json.h"
#include "platform/util/tryTo.h"

namespace game::match3 {

namespace {

/// Runs `read` and adds the level's name to its errors.
template <class Read>
void readLevel(int level, Read read) {
    try {
        read();
    } catch (const std::exception& error) {
        throw std::runtime_error(fmt::format("level {}: {}", level, error.what()));
    }
}

}  // namespace

const ClassInfo& LevelsManager::info() {
    static const ClassInfo info = ClassInfo::of<LevelsManager, Object>("match3.levels.LevelsManager")
                                      .inject(&LevelsManager::_archives)
                                      .inject(&LevelsManager::_locations)
                                      .inject(&LevelsManager::_settings);
    return info;
}

std::string LevelsManager::getLibForLocation(const LocationData& location) {
    return fmt::format("locations_zip/location_{}.zip", location.assetId);
}

std::string LevelsManager::selectLibForLevel(int level) const {
    // The dereference relies on getLocationFromLevel() falling back to the first chapter when null
    // isn't allowed.
    return getLibForLocation(*_locations->getLocationFromLevel(level));
}

bool LevelsManager::hasLevelsForLocation(std::string_view libId) const {
    return _archives->hasArchive(libId);
}

bool LevelsManager::hasLevel(int level) const {
    return _archives->hasFile(selectLibForLevel(level), getLevelFilenName(level));
}

// Undoes the shift of a repeated chapter: with a levelShift of 1000, level 1015 is number 15 in
// the archive.
int LevelsManager::numberInArchive(int level) const {
    return level - _locations->getLocationFromLevel(level)->levelShift;
}

std::string LevelsManager::getLevelFilenName(int level) const {
    const auto ofGroup = [&](int group) { return LevelFile::name(numberInArchive(level), group); };
    const std::string own = ofGroup(_settings->testAB);
    // Group 0 is the common fallback. Its name is returned without a look whether the file exists,
    // which hasLevel() then finds out.
    return _archives->hasFile(selectLibForLevel(level), own) ? own : ofGroup(0);
}

void LevelsManager::removeLibForLocation(const LocationData& location) {
    // Repeated chapters share the archive of their source, so their cached kinds go as well.
    _archiveKinds.erase(getLibForLocation(location));
}

const std::string& LevelsManager::getLevelData(int level, bool chechHash) {
    // A checked read can't use the cache, because the stored body no longer has its hash in front.
    if (chechHash || !_last || _last->level != level) {
        readLevel(level, [&] {
            const std::string file = _archives->getText(selectLibForLevel(level), getLevelFilenName(level));
            if (chechHash && !LevelFile::isUnchanged(numberInArchive(level), file, _settings->levelSalt)) {
                throw std::runtime_error("Level hash mistmatch!");
            }
            // Reached only after a successful read, so a failure keeps the previous level. It also
            // drops the parsed data: a checked read ends earlier references even for the same
            // level.
            _last.emplace(level, std::string(LevelFile::body(file)));
        });
    }
    return _last->body;
}

const DataSources& LevelsManager::getLevelDataSources(int level) {
    getLevelData(level, false);
    if (!_last->data) {
        readLevel(level, [&] {
            // Parsed into a local first, so that a failure leaves the cache empty and the next
            // call tries again.
            DataSources data;
            data.parseData(_last->body);
            _last->data = std::move(data);
        });
    }
    return *_last->data;
}

const StartBoosterDataSource& LevelsManager::getLevelStartBoosters(int level) {
    const DataSources& data = getLevelDataSources(level);
    return data.boosters ? *data.boosters : _settings->startBoosters;
}

LevelsManager::Kind LevelsManager::kindOf(int level) {
    const std::string archive = selectLibForLevel(level);
    // Nothing is cached for an archive that isn't loaded, so the kind is looked up properly once
    // it is.
    if (!_archives->hasArchive(archive)) {
        return {};
    }
    // The entry exists before the list is read. If reading fails, the list stays null, isn't read
    // again, and the levels are parsed instead.
    const auto [ofArchive, isNewArchive] = _archiveKinds.try_emplace(archive);
    Kinds& kinds = ofArchive->second;
    if (isNewArchive) {
        tryTo("read the kinds of levels", [&] { kinds.list = readList(archive); });
    }
    // Same pattern for one level: after a failure the default kind stays cached until
    // removeLibForLocation().
    const auto [ofLevel, isNew] = kinds.ofLevels.try_emplace(level);
    Kind& kind = ofLevel->second;
    if (isNew) {
        tryTo("tell the kind of a level", [&] { kind = readKind(level, kinds.list); });
    }
    return kind;
}

Value LevelsManager::readList(const std::string& archive) const {
    constexpr const char* FILE = "location_details.json";
    return _archives->hasFile(archive, FILE) ? readJson(_archives->getText(archive, FILE)).value_or(Value()) : Value();
}

LevelsManager::Kind LevelsManager::readKind(int level, const Value& list) {
    if (!list.isMap()) {
        const DataSources& data = getLevelDataSources(level);
        return {data.levelDifficulty, data.hasRequirement("boss_fight"), data.hasRequirement("boss_ai")};
    }
    const std::string name = getLevelFilenName(level);
    // The list's keys are file names without the extension, such as "level_12_ab0". A type other
    // than the four below gives an ordinary level, and bosses from the list have difficulty 0.
    const std::string type = list[name.substr(0, name.rfind('.'))]["type"].toText();
    return {type == "hard" ? 1 : type == "super_hard" ? 2 : 0, type == "boss_fight", type == "boss_ai"};
}

}  // namespace game::match3
