#include "services/logs/LogBundle.h"

#include <optional>

#include "platform/engine/Engine.h"
#include "platform/engine/Files.h"
#include "platform/engine/ZipWriter.h"
#include "platform/util/Cc.h"
#include "services/logs/FileLogExtension.h"
#include "services/scenery/ScreenshotExtension.h"

namespace game::services {

namespace {

constexpr const char* ERROR_LOG = "logs/error.txt";
constexpr const char* OLD_ERROR_LOG = "logs/old_error.txt";
constexpr const char* KEPT_BUNDLE = "logs/old_log.zip";
constexpr int SCREENSHOT_QUALITY = 40;

engine::Files& logFiles() {
    return engine::Engine::current().files();
}

template <class Step>
void ignoringFailure(Step step) {
    try {
        step();
    } catch (const std::exception& failure) {
        Cc::logch("LOG", failure.what());
    }
}

std::optional<Bytes> readIfPresent(const char* path) {
    std::optional<Bytes> content;
    if (logFiles().exists(path)) {
        ignoringFailure([&] { content = logFiles().read(path); });
    }
    return content;
}

void replaceByCopy(const char* from, const char* to) {
    const std::optional<Bytes> content = readIfPresent(from);
    ignoringFailure([&] { content ? logFiles().write(to, *content) : logFiles().remove(to); });
}

bool addFile(engine::ZipWriter& zip, const std::string& entry, const char* path) {
    const std::optional<Bytes> content = readIfPresent(path);
    if (content) {
        Cc::logch("LOG", "Add " + entry);
        zip.add(entry, *content);
    }
    return content.has_value();
}

}  // namespace

Bytes LogBundle::getZippedLogs(bool isError, bool withScreenshot) {
    replaceByCopy(ERROR_LOG, OLD_ERROR_LOG);
    if (isError) {
        replaceByCopy(FileLogExtension::LOG, ERROR_LOG);
    }
    engine::ZipWriter zip;
    Cc::logch("LOG", "Creating zip");
    const FileLogExtension& log = FileLogExtension::instance();
    if (log.fileLogError() || !addFile(zip, "log.txt", FileLogExtension::LOG)) {
        const std::string memory = log.memoryLog();
        zip.add("log.txt", Bytes(asBytes(memory).begin(), asBytes(memory).end()));
    }
    addFile(zip, "old_log.txt", FileLogExtension::OLD_LOG);
    addFile(zip, "old_error.txt", OLD_ERROR_LOG);
    if (withScreenshot) {
        ignoringFailure([&] {
            zip.add("screenshot.jpg", ScreenshotExtension::capture().toJpeg(SCREENSHOT_QUALITY),
                    engine::ZipWriter::Packing::None);
            Cc::logch("LOG", "Add screenshot.jpg");
        });
    }
    const Bytes bundle = zip.finish();
    if (isError) {
        ignoringFailure([&] { logFiles().write(KEPT_BUNDLE, bundle); });
    }
    Cc::logch("LOG", fmt::format("Zip size is {}", bundle.size()));
    return bundle;
}

bool LogBundle::hasOldLog() {
    return logFiles().exists(KEPT_BUNDLE);
}

Bytes LogBundle::getZippedOldLog() {
    const Bytes bundle = readIfPresent(KEPT_BUNDLE).value_or(Bytes());
    Cc::logch("LOG", fmt::format("Old log zip size is {}", bundle.size()));
    return bundle;
}

void LogBundle::deleteOldErrorLog() {
    ignoringFailure([] { logFiles().remove(KEPT_BUNDLE); });
}

}  // namespace game::services
