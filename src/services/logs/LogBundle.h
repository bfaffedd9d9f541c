#pragma once

#include "platform/base/Bytes.h"

namespace game::services {

/// ZIP archives of the log files, for the server. The bundle of an error is also kept on the device until the server
/// has confirmed it. A file that can't be read or written is left out: a report must go out also when the disk has
/// failed.
struct LogBundle {
    LogBundle() = delete;

    /// "log.txt" and, where there are any, "old_log.txt" (the last run), "old_error.txt" (the log at the last error)
    /// and "screenshot.jpg".
    static Bytes getZippedLogs(bool isError, bool withScreenshot);

    /// The error bundle that is kept.
    static bool hasOldLog();
    static Bytes getZippedOldLog();
    static void deleteOldErrorLog();
};

}  // namespace game::services
