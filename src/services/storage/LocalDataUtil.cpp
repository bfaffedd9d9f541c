#include "services/storage/LocalDataUtil.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>
#include <stdexcept>

#include "platform/base/Hold.h"
#include "platform/base/Json.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Preferences.h"
#include "platform/engine/Resources.h"
#include "platform/util/Cc.h"
#include "platform/util/JsonExtension.h"
#include "platform/util/Md5Extension.h"
#include "services/storage/FullDiskManager.h"

namespace game::services {

namespace {

constexpr size_t HASH_LENGTH = 32;
constexpr const char* STORE_FOLDER = "localData";
constexpr const char* COMMANDS_FOLDER = "localData/commands";
constexpr const char* STORE_CHANNEL = "LocalProcessor";

LocalResponseData splitHash(const std::string& file) {
    return {file.substr(0, HASH_LENGTH), file.substr(std::min(HASH_LENGTH, file.size()))};
}

/// Runs a step and reports its exception, so that no disk error reaches the store's callers. Returns whether the player
/// was told, because the disk is full.
template <class Step>
bool reportingFailure(Step step) {
    try {
        step();
    } catch (const std::exception& error) {
        Cc::errorch(STORE_CHANNEL, error.what());
        return FullDiskManager::checkIsFullDiskException(error, error.what());
    }
    return false;
}

}  // namespace

bool LocalResponseData::isIntact() const {
    return hash == LocalDataUtil::calcKey(json);
}

std::string LocalDataUtil::calcKey(std::string_view json) {
    return Md5Extension::encode(Md5Extension::integritySalt + std::string(json));
}

std::string LocalDataUtil::fileName(std::string_view commandName) const {
    const std::string name = fmt::format("{}{}", mode == "qa" ? "" : mode, commandName);
    return mode == "qa" || mode == "dev" ? name : Md5Extension::encode(name);
}

const Ref<SavedFiles>& LocalDataUtil::savedFiles() const {
    if (!_files) {
        _files = std::make_shared<SavedFiles>(engine::Engine::current().files(), COMMANDS_FOLDER);
    }
    return _files;
}

// Reading.

std::optional<LocalResponseData> LocalDataUtil::readSaved(std::string_view commandName, std::string_view suffix) const {
    finishWriting();
    const std::string name = fileName(commandName) + std::string(suffix);
    if (const auto file = std::ranges::find(_unsaved, name, &SavedFiles::File::name); file != _unsaved.end()) {
        return splitHash(file->content);  // what is on the disk is older
    }
    if (!std::exchange(_isRecovered, true)) {
        reportingFailure([this] { savedFiles()->recover(); });
    }
    try {
        const std::optional<std::string> file = savedFiles()->read(name);
        return file ? std::optional(splitHash(*file)) : std::nullopt;
    } catch (const std::exception& error) {
        Cc::errorch(STORE_CHANNEL, error.what());
        if (engine::Files::isWithoutAccess(error) && readResponse(commandName, Copy::Embedded)) {
            reportingFailure([&] { savedFiles()->keepAside(name); });  // the server brings another
        }
        return std::nullopt;
    }
}

bool LocalDataUtil::isWithoutAccess(std::string_view commandName) const {
    bool isThere = false;
    for (const char* const copy : {"", SavedFiles::BACKUP}) {
        try {
            const std::string path = fmt::format("{}/{}{}", COMMANDS_FOLDER, fileName(commandName), copy);
            if (splitHash(engine::Engine::current().files().readText(path)).isIntact()) {
                return false;
            }
        } catch (const std::exception& error) {
            isThere |= engine::Files::isWithoutAccess(error);
        }
    }
    return isThere;
}

std::optional<LocalResponseData> LocalDataUtil::readResponse(std::string_view commandName, Copy copy) const {
    if (copy == Copy::Saved) {
        return readSaved(commandName);
    }
    const auto file = engine::Engine::current().resources().text(fmt::format("Dynamic/commands/{}", commandName));
    return file && file->size() >= HASH_LENGTH ? std::optional(splitHash(*file)) : std::nullopt;
}

Value LocalDataUtil::forceGetResponse(std::string_view commandName, Copy copy) const {
    const std::optional<LocalResponseData> stored = readResponse(commandName, copy);
    return stored ? JsonExtension::jsonToDictionary(stored->json) : Value();
}

Value LocalDataUtil::getSavedResponse(std::string_view commandName, std::string_view requiredKey) const {
    const auto parse = [&](const std::optional<LocalResponseData>& stored) {
        if (stored && !stored->isIntact()) {
            Cc::log(
                fmt::format("LocalDataProcessor.instance().getSavedResponse :: hash doesn't match {}", commandName));
            return Value();
        }
        Value reply = stored ? JsonExtension::jsonToDictionary(stored->json) : Value();
        return requiredKey.empty() || reply[requiredKey].isMap() || reply[requiredKey].isList() ? reply : Value();
    };
    const std::string name = fileName(commandName);
    const std::optional<LocalResponseData> saved = readSaved(commandName);
    if (Value reply = parse(saved); reply.isMap()) {
        return reply;
    }
    if (saved) {
        Cc::errorch(STORE_CHANNEL, fmt::format("the saved {} is damaged", commandName));
        reportingFailure([&] { savedFiles()->overwrite(name + ".damaged", saved->hash + saved->json); });
    }
    const std::optional<LocalResponseData> backup = readSaved(commandName, SavedFiles::BACKUP);
    if (Value reply = parse(backup); reply.isMap()) {
        Cc::warnch(STORE_CHANNEL, fmt::format("{} is restored from its backup", commandName));
        reportingFailure([&] { savedFiles()->restore(name, backup->hash + backup->json); });
        return reply;
    }
    return saved ? Value() : parse(readResponse(commandName, Copy::Embedded));
}

// Writing.

void LocalDataUtil::updateSavedResponse(std::string_view commandName, const Value& response) {
    reportingFailure([&] { _updates.push_back({fileName(commandName), writeJson(response)}); });
    if (!_isCollecting) {
        startWriting();
        finishWriting();
    }
}

void LocalDataUtil::writeTogether(const std::function<void()>& updates) {
    if (_writing.isReady()) {
        finishWriting();  // reports a failure
    }
    {
        const Hold collecting([this, before = std::exchange(_isCollecting, true)] { _isCollecting = before; });
        updates();
    }
    if (!_isCollecting) {
        startWriting();
    }
}

void LocalDataUtil::startWriting() {
    const bool isUnchanged = _updates.empty() && _unsaved.empty();
    if (isUnchanged && (_writing.isPending() || !savedFiles()->isFolderLost())) {
        return;
    }
    // The preferences say whether the player has unsent changes, so they must reach the disk before the changes do.
    engine::Engine::current().preferences().finishFlush();
    _writing = engine::Work<WriteResult>([files = savedFiles(), group = std::exchange(_updates, {}),
                                          unsaved = std::exchange(_unsaved, {}),
                                          earlier = std::move(_writing)]() mutable -> WriteResult {
        for (SavedFiles::File& file : group) {
            file.content.insert(0, calcKey(file.content));
        }
        if (earlier.isPending()) {
            unsaved = earlier.take().unsaved;
        }
        // The files of one group belong together, so those of a failed write must not stay behind newer ones.
        std::erase_if(unsaved, [&](const SavedFiles::File& file) {
            return std::ranges::find(group, file.name, &SavedFiles::File::name) != group.end();
        });
        std::ranges::move(unsaved, std::back_inserter(group));
        try {
            files->save(group);
            return {};
        } catch (...) {
            return {std::move(group), std::current_exception()};
        }
    });
}

void LocalDataUtil::finishWriting() const {
    if (!_writing.isPending()) {
        return;
    }
    WriteResult result = _writing.take();
    _unsaved = std::move(result.unsaved);
    if (result.failure && !reportingFailure([&] { std::rethrow_exception(result.failure); })) {
        onWriteFailed();
    }
}

void LocalDataUtil::resetCache() const {
    finishWriting();
    _unsaved.clear();
    _files.reset();
    engine::Engine::current().files().remove(STORE_FOLDER);
}

}  // namespace game::services
