#pragma once

#include <atomic>
#include <cstdio>
#include <deque>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>

#include "platform/base/Log.h"

namespace game::services {

/// Writes the log file of this run and keeps that of the last one, in the game's folder "logs". Before init(), and
/// where the file fails, lines are only kept in memory.
class FileLogExtension {
public:
    static constexpr const char* LOG = "logs/log.txt";
    static constexpr const char* OLD_LOG = "logs/old_log.txt";

    /// It listens to the log from the first call on, over restarts too.
    static FileLogExtension& instance();

    /// Call once in a run, before logging anything that must reach the file.
    void init();

    /// Writes a line from Cc, given without a line break.
    void handleCcLog(std::string_view line);
    /// Writes an engine message; may be called from any thread.
    void handleLog(std::string_view message, std::string_view stackTrace, log::Kind type);

    /// This run's whole log file; empty if there is none.
    std::string getLogContent() const;
    /// The location of the log files; empty if there are none.
    std::string fullLogPath() const;
    std::string fullOldLogPath() const;

    /// This run's most recent lines, without timestamps: for reports when the log file has failed.
    std::string memoryLog() const;
    bool fileLogError() const { return _fileLogError; }

private:
    void openFile();
    void remember(std::string text);
    void write(std::string_view block);
    void noteFailure(const std::exception& failure);

    struct Close {
        void operator()(std::FILE* file) const { std::fclose(file); }
    };

    mutable std::mutex _mutex;
    std::unique_ptr<std::FILE, Close> _file;
    std::deque<std::string> _memory;
    size_t _memorySize = 0;
    std::thread::id _mainThread;
    std::atomic<bool> _fileLogError = false;
};

}  // namespace game::services
