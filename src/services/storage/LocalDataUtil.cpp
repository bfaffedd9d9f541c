#include "services/storage/LocalDataUtil.h"

#include <fmt/format.h>

#include "platform/base/Json.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Files.h"
#include "platform/engine/Resources.h"
#include "platform/util/Cc.h"
#include "platform/util/JsonExtension.h"
#include "platform/util/Md5Extension.h"
#include "services/storage/FullDiskManager.h"

namespace game::services {

namespace {

constexpr size_t HASH_LENGTH = 32;
constexpr const char* FOLDER = "localData";
constexpr const char* CHANNEL = "LocalProcessor";

engine::Files& files() {
    return engine::Engine::current().files();
}

std::optional<std::string> readSaved(const std::string& path) {
    try {
        return files().exists(path) ? std::optional(files().readText(path)) : std::nullopt;
    } catch (const std::exception& error) {
        Cc::errorch(CHANNEL, error.what());
        return {};
    }
}

std::optional<std::string> readEmbedded(std::string_view commandName) {
    return engine::Engine::current().resources().text(fmt::format("Dynamic/commands/{}", commandName));
}

}  // namespace

bool LocalResponseData::isIntact() const {
    return hash == LocalDataUtil::calcKey(json);
}

std::string LocalDataUtil::calcKey(std::string_view json) {
    return Md5Extension::encode(Md5Extension::integritySalt + std::string(json));
}

std::string LocalDataUtil::savedPath(std::string_view commandName) const {
    const bool isReadable = mode == "qa" || mode == "dev";
    const std::string name = fmt::format("{}{}", mode == "qa" ? "" : mode, commandName);
    return fmt::format("{}/commands/{}", FOLDER, isReadable ? name : Md5Extension::encode(name));
}

std::optional<LocalResponseData> LocalDataUtil::readResponse(std::string_view commandName, Copy copy) const {
    const std::optional<std::string> file =
        copy == Copy::Saved ? readSaved(savedPath(commandName)) : readEmbedded(commandName);
    if (!file || file->size() < HASH_LENGTH) {
        return {};
    }
    return LocalResponseData{file->substr(0, HASH_LENGTH), file->substr(HASH_LENGTH)};
}

Value LocalDataUtil::forceGetResponse(std::string_view commandName, Copy copy) const {
    const std::optional<LocalResponseData> stored = readResponse(commandName, copy);
    return stored ? JsonExtension::jsonToDictionary(stored->json) : Value();
}

Value LocalDataUtil::getSavedResponse(std::string_view commandName) const {
    std::optional<LocalResponseData> stored = readResponse(commandName, Copy::Saved);
    if (!stored) {
        stored = readResponse(commandName, Copy::Embedded);
    }
    if (!stored) {
        return {};
    }
    if (!stored->isIntact()) {
        Cc::log(fmt::format("LocalDataProcessor.instance().getSavedResponse :: hash doesn't match {}", commandName));
        return {};
    }
    return JsonExtension::jsonToDictionary(stored->json);
}

void LocalDataUtil::updateSavedResponse(std::string_view commandName, const Value& response) const {
    try {
        const std::string json = writeJson(response);
        files().write(savedPath(commandName), calcKey(json) + json);
    } catch (const std::exception& error) {
        Cc::errorch(CHANNEL, error.what());
        services::FullDiskManager::checkIsFullDiskException(error, commandName);
    }
}

void LocalDataUtil::resetCache() const {
    files().remove(FOLDER);
}

}  // namespace game::services
