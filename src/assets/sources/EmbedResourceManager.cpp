/*
 * Tells from two packed lists which libraries come with the game, where their resources are and
 * which versions they have. The lists are read once, in the constructor. A list that is missing or
 * isn't a JSON map is logged and becomes null.
 */
#include "assets/sources/EmbedResourceManager.h"

#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/engine/Resources.h"

namespace game::assets {

namespace {

Value readList(const engine::Resources& resources, std::string_view path) {
    const std::optional<std::string> text = resources.text(path);
    std::optional<Value> list = text ? readJson(*text) : std::nullopt;
    if (!list || !list->isMap()) {
        log::error("no library that comes with the game can be used: {} is missing or damaged", path);
        return {};
    }
    return *list;
}

}  // namespace

EmbedResourceManager::EmbedResourceManager(const engine::Resources& resources)
    : _config(readList(resources, "Embed/embed_resources")), _versions(readList(resources, "Embed/static_files")) {}

std::string EmbedResourceManager::getVersion(std::string_view libId) const {
    return _versions.has(libId) ? _versions[libId].toText() : "";
}

bool EmbedResourceManager::isLost(std::string_view libId) const {
    // Without a usable list, every library counts as lost. Otherwise a library is lost only if the
    // version list names it and the main list doesn't; one that is in neither never came with the
    // game.
    return !hasLib(libId) && (_config.isNull() || _versions.has(libId));
}

bool EmbedResourceManager::isFile(std::string_view libId) const {
    const Value& library = getLibData(libId);
    return !library.isMap() || library["type"].asString() == "file";
}

const std::string& EmbedResourceManager::getResourcePath(std::string_view libId) const {
    return getLibData(libId)["resource_path"].asString();
}

}  // namespace game::assets
