#include "services/logs/FileLogExtension.h"

#include <cerrno>
#include <chrono>
#include <system_error>

#include "platform/engine/Engine.h"
#include "platform/engine/Files.h"
#include "platform/util/Cc.h"
#include "services/storage/FullDiskManager.h"

namespace game::services {

namespace {

constexpr size_t KEPT_IN_MEMORY = 4 << 20;

using Time = std::chrono::steady_clock;
const Time::time_point programStart = Time::now();

/// Real time, also where the game's own is driven or stands still.
std::string timeStamp() {
    return fmt::format("{:.1f} ", std::chrono::duration<double>(Time::now() - programStart).count());
}

std::string indented(std::string_view stackTrace) {
    std::string text;
    for (const char letter : stackTrace) {
        text += letter;
        if (letter == '\n') {
            text += "    ";
        }
    }
    return text;
}

engine::Files& files() {
    return engine::Engine::current().files();
}

std::string pathOf(const char* name) {
    return files().exists(name) ? (files().folder() / name).string() : std::string();
}

/// Keeps the last run's log as the old one. If it can't be moved, this run appends to it.
void rotate() {
    try {
        if (files().exists(FileLogExtension::LOG)) {
            files().rename(FileLogExtension::LOG, FileLogExtension::OLD_LOG);
        } else {
            files().remove(FileLogExtension::OLD_LOG);
        }
    } catch (const std::exception& failure) {
        log::warning("the last run's log is not kept: {}", failure.what());
    }
}

}  // namespace

FileLogExtension& FileLogExtension::instance() {
    static FileLogExtension& file = *new FileLogExtension;  // never freed: static objects log while they end
    static const Hold listening = log::listen([](const log::Line& line) {
        line.fromCc ? file.handleCcLog(line.text) : file.handleLog(line.text, line.stack, line.kind);
    });
    return file;
}

void FileLogExtension::init() {
    if (_mainThread != std::thread::id()) {
        return;
    }
    _mainThread = std::this_thread::get_id();
    Cc::logch("LOG", "Log path : " + (files().folder() / "logs").string());
    rotate();
    const std::lock_guard lock(_mutex);
    try {
        openFile();
    } catch (const std::exception& failure) {
        noteFailure(failure);
    }
}

void FileLogExtension::openFile() {
    files().makeFolder("logs");
    const std::string path = (files().folder() / LOG).string();
    _file.reset(std::fopen(path.c_str(), "ae"));
    if (!_file) {
        throw std::system_error(errno, std::generic_category(), "can't write " + path);
    }
}

void FileLogExtension::handleCcLog(std::string_view line) {
    const std::string text = fmt::format("{}\n", line);
    const std::lock_guard lock(_mutex);
    remember(text);
    try {
        write(text);
    } catch (const std::exception& failure) {
        noteFailure(failure);
    }
}

void FileLogExtension::handleLog(std::string_view message, std::string_view stackTrace, log::Kind type) {
    std::string trace;
    if (type == log::Kind::Error || type == log::Kind::Exception) {
        trace = fmt::format("{}\n{}\n", message, indented(stackTrace));
    }
    std::unique_lock lock(_mutex);
    remember(std::string(message));
    if (!trace.empty()) {
        remember(trace);
    }
    try {
        write(fmt::format("{}\n{}", message, trace));
    } catch (const std::exception& failure) {
        noteFailure(failure);
        lock.unlock();  // a listener of the full disk may write to the log
        if (std::this_thread::get_id() == _mainThread) {
            FullDiskManager::checkIsFullDiskException(failure, "LOG");
        }
    }
}

void FileLogExtension::write(std::string_view block) {
    if (!_file) {
        return;
    }
    const std::string stamped = timeStamp().append(block);
    if (std::fwrite(stamped.data(), 1, stamped.size(), _file.get()) != stamped.size() ||
        std::fflush(_file.get()) != 0) {
        throw std::system_error(errno, std::generic_category(), "can't write the log");
    }
}

void FileLogExtension::noteFailure(const std::exception& failure) {
    _fileLogError = true;
    remember(fmt::format("{}\n", failure.what()));
}

void FileLogExtension::remember(std::string text) {
    _memorySize += text.size();
    _memory.push_back(std::move(text));
    while (_memorySize > KEPT_IN_MEMORY) {
        _memorySize -= _memory.front().size();
        _memory.pop_front();
    }
}

std::string FileLogExtension::memoryLog() const {
    const std::lock_guard lock(_mutex);
    return fmt::format("{}", fmt::join(_memory, ""));
}

std::string FileLogExtension::getLogContent() const {
    return files().exists(LOG) ? files().readText(LOG) : std::string();
}

std::string FileLogExtension::fullLogPath() const {
    return pathOf(LOG);
}

std::string FileLogExtension::fullOldLogPath() const {
    return pathOf(OLD_LOG);
}

}  // namespace game::services
