#pragma once

#include <optional>
#include <string>

namespace game::services {

/// The version of this build, read from text resources packaged with it.
struct VersionExtension {
    VersionExtension() = delete;

    /// The text "version": what was built, and from which branch: "Branch: main, ...".
    static std::string buildVersion();
    static std::string clientBuildVersion();  ///< the branch, or "unknown"

    /// The text "bundleVersion"; 1 where there is none.
    static int bundleVersion();

    static std::string version();        ///< "1.0.0"
    static std::string versionForLog();  ///< "1.0.0 b1"

    /// The language of a single-language build.
    static std::optional<std::string> forcedLang();
};

}  // namespace game::services
