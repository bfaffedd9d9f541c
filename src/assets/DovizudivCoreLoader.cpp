/*
 * Registers the paths of additional libraries, queues them on the inherited loader and builds the
 * paths of single pictures. construct() has to run before the named libraries are requested, since
 * load() looks up their paths by name. The load methods only queue; sound readiness is tracked by
 * a flag that is set once the queued archive is loaded. The static icon methods touch no state and
 * load nothing: they put a folder and a name together.
 */
#include "assets/DovizudivCoreLoader.h"

#include <fmt/format.h>

#include "assets/ResourcesConfig.h"
#include "assets/libraries/AssetManager.h"

namespace game::assets {

namespace {

constexpr const char* META_SOUNDS = "meta_core_sounds.zip";
constexpr const char* STATE_LOADER = "STATE_LOADER";

// The folder has to bring its own trailing slash: "market/" and "egg" give
// "metaGame/icons/market/egg.png".
std::string iconIn(std::string_view folder, std::string_view icon) {
    return fmt::format("metaGame/icons/{}{}.png", folder, icon);
}

}  // namespace

const ClassInfo& DovizudivCoreLoader::info() {
    static const ClassInfo info = ClassInfo::of<DovizudivCoreLoader, CoreLoader>("assets.DovizudivCoreLoader");
    return info;
}

void DovizudivCoreLoader::construct() {
    CoreLoader::construct();
    // Whether the libraries come in variants depends on the platform: they do everywhere but on
    // mobile.
    const bool hasVariants = !ResourcesConfig::getInstance().isMobile();
    addLibraryUrl(STATE_LOADER, {"sceneryLibs/stateLoader{postfix}.zip", hasVariants});
    addLibraryUrl(META_COMMON, {"metaGame/common/common{postfix}.zip", hasVariants});
}

void DovizudivCoreLoader::loadCommonData() {
    // Queued ahead of the libraries that the base class adds.
    load(STATE_LOADER, graphicsFactoryDecoder());
    CoreLoader::loadCommonData();
}

void DovizudivCoreLoader::loadMetagameData() {
    if (!AssetManager::getByName(META_COMMON)) {
        load(META_COMMON, graphicsFactoryDecoder());
    }
}

void DovizudivCoreLoader::loadMetaBackHD(const std::string& name) {
    const std::string id = "fieldBack_" + name;
    // The doubled braces survive formatting as single ones, leaving the placeholder for
    // CoreLoadLibrary. For the name "farm" the path becomes
    // "metaGame/back/fieldBack_farm/fieldBack{postfix}.zip".
    addLibraryUrl(
        id, {fmt::format("metaGame/back/{}/fieldBack{{postfix}}.zip", id), !ResourcesConfig::getInstance().isMobile()});
    load(id, graphicsFactoryDecoder());
}

void DovizudivCoreLoader::loadMetaSound() {
    loadSounds(META_SOUNDS);
    // Must follow loadSounds(), because the flag waits only for what is queued at the time of this
    // call.
    setWhenLoaded(_metaSoundReady);
}

void DovizudivCoreLoader::unloadMetaSound() {
    _metaSoundReady = false;
    _soundDecoder->clearSoundLib(META_SOUNDS);
}

std::string DovizudivCoreLoader::getIconUrl(std::string_view icon) {
    return iconIn("resources/medium/", icon);
}

std::string DovizudivCoreLoader::getSmallIconUrl(std::string_view icon) {
    return iconIn("resources/small/", icon);
}

std::string DovizudivCoreLoader::getSmallIconLockedUrl(std::string_view icon) {
    return iconIn("resources/small-bw/", icon);
}

std::string DovizudivCoreLoader::getTinyIconUrl(std::string_view icon) {
    return iconIn("resources/tiny/", icon);
}

std::string DovizudivCoreLoader::getMarketIcon(std::string_view icon) {
    return iconIn("market/", icon);
}

std::string DovizudivCoreLoader::getCollectionIcon(std::string_view icon) {
    return iconIn("collections/", icon);
}

std::string DovizudivCoreLoader::getCommonIcon(std::string_view icon) {
    return iconIn("common/", icon);
}

std::string DovizudivCoreLoader::getLootboxIcon(std::string_view icon) {
    return iconIn("lootboxes/", icon);
}

std::string DovizudivCoreLoader::getTaskIcon(std::string_view icon, bool isOfReward) {
    // A reward's icon is returned unchanged, without folder or extension.
    return isOfReward ? std::string(icon) : iconIn("", icon);
}

std::string DovizudivCoreLoader::getBuildingStyleIcon(std::string_view iconName) {
    return iconIn("styles/", iconName);
}

// The size is ignored for types other than "resource". For a resource "corn", size 2 gives
// "metaGame/icons/resources/tiny/corn.png", and an unlisted size such as 7 gives
// "metaGame/icons/resources/corn.png".
std::string DovizudivCoreLoader::getEntityIcon(std::string_view type, std::string_view icon, int size) {
    if (type != "resource") {
        return iconIn("", icon);
    }
    switch (size) {
        case 0:
            return getIconUrl(icon);
        case 1:
            return getSmallIconUrl(icon);
        case 2:
            return getTinyIconUrl(icon);
        default:
            return iconIn("resources/", icon);
    }
}

}  // namespace game::assets
