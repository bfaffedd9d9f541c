#pragma once

#include <span>

#include "assets/CoreLoaderBase.h"
#include "assets/LocationPartData.h"
#include "platform/base/ClassInfo.h"
#include "platform/engine/Picture.h"

namespace game::assets {

/// Adds what a match-3 game needs: its map, its levels, and their sounds.
class CoreLoader : public CoreLoaderBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Null while no loader exists.
    static CoreLoader* getInstance() { return dynamic_cast<CoreLoader*>(CoreLoaderBase::getInstance()); }

    void construct() override;
    void loadCommonData() override;

    // The map.

    static constexpr const char* MAP_SOUNDS = "map_core_sounds.zip";

    void loadMapSound();
    void unloadMapSound();
    bool mapSoundReady() const { return _mapSoundReady; }

    /// Returns whether there was anything to load.
    /// The path of a location's levels is LevelsManager::getLibForLocation().
    bool loadLocationLevels(const std::string& path);
    /// Throws if an archive has levels that can't be played. Then the packed copy takes its place.
    Delegate<void(const IAssetWrapper& archive)> checkLevels;
    static bool needLoadLocationLevels(const std::string& path);

    void loadMapDetails(const LocationPartData& part);

    // Levels.

    static constexpr const char* FIELD_SOUNDS = "field_core_sounds.zip";

    void loadFieldSound();
    void unloadFieldSound();
    bool levelSoundReady() const { return _levelSoundReady; }

    /// Loads the board's graphics and particles with a separate loader, which is returned already started.
    Ref<CoreResourceLoader> loadFieldGfxCore();
    void loadFieldBackground(int index);
    /// Takes library names. Libraries that are already loaded are skipped.
    void loadBossAnimations(std::span<const std::string> names);

    /// Friends' photos are used as they come, without rounded corners.
    static engine::Picture processFriendPhoto(engine::Picture photo) { return photo; }

private:
    void initialise();
    void keepLevels(const Ref<IAssetWrapper>& archive, const std::string& libId);

    events::EventDispatcher* _eventDispatcher = nullptr;
    Ref<ArchiveDecoder> _levelsDecoder;
    Ref<IResourceDecoder> _jsonDecoder;
    Ref<IResourceDecoder> _textureDecoder;
    bool _mapSoundReady = false;
    bool _levelSoundReady = false;
};

}  // namespace game::assets
