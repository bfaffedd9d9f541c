/*
 * Looks up a level's difficulty and stars in the archives among the engine's resources. Each call
 * builds a fresh LevelsManager whose archives come from PackedArchives, asks it one question and
 * drops it again.
 */
#include "devtools/packedLevelDifficulty.h"

#include <map>

#include "match3/levels/LevelArchives.h"
#include "match3/levels/LevelsManager.h"
#include "platform/context/AppContext.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Resources.h"
#include "platform/engine/ZipReader.h"

namespace game::devtools {

namespace {

// Keeps no state: each method opens the archive anew.
struct PackedArchives : match3::LevelArchives {
    static std::optional<engine::ZipReader> open(std::string_view archive) {
        // Resources are looked up without the extension, so `levels.zip` becomes `levels`; a name
        // without a dot stays whole.
        const auto bytes = engine::Engine::current().resources().bytes(archive.substr(0, archive.rfind('.')));
        return bytes ? std::optional<engine::ZipReader>(std::make_shared<Bytes>(*bytes)) : std::nullopt;
    }
    bool hasArchive(std::string_view archive) const override { return open(archive).has_value(); }
    bool hasFile(std::string_view archive, std::string_view file) const override {
        const auto zip = open(archive);
        return zip && zip->has(file);
    }
    std::string getText(std::string_view archive, std::string_view file) const override {
        // Throws std::bad_optional_access if the archive can't be opened, so hasArchive or hasFile
        // should be asked first.
        return std::string(asText(open(archive).value().read(file)));
    }
};

/// What `read` takes from the level; a default value for a level that isn't packed.
template <class Read>
auto readPackedLevel(int level, Read read) {
    context::Injector injector(&context::AppContext::current().injector());
    // The mapping is made on the local injector, so the application's own mappings stay as they
    // are.
    injector.map<match3::LevelArchives>().toSingleton<PackedArchives>();
    const auto levels = injector.build<match3::LevelsManager>();
    return levels->hasLevel(level) ? read(*levels) : decltype(read(*levels))();
}

}  // namespace

int packedLevelDifficulty(int level) {
    return readPackedLevel(level, [level](match3::LevelsManager& levels) { return levels.getLevelDifficulty(level); });
}

// The lambda returns by value, so the stars are copied out before the manager is destroyed.
match3::StarsDataSource packedLevelStars(int level) {
    return readPackedLevel(
        level, [level](match3::LevelsManager& levels) { return levels.getLevelDataSources(level).starsData; });
}

}  // namespace game::devtools
