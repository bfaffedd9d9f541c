#include "services/device/VersionExtension.h"

#include <fmt/format.h>

#include "platform/base/Numbers.h"
#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Resources.h"

namespace game::services {

namespace {

constexpr std::string_view BRANCH = "Branch: ";

std::optional<std::string> packedText(std::string_view path) {
    return engine::Engine::current().resources().text(path);
}

}  // namespace

std::string VersionExtension::buildVersion() {
    return packedText("version").value_or("Builded without version");
}

std::string VersionExtension::clientBuildVersion() {
    const std::string build = buildVersion();
    const size_t label = build.find(BRANCH);
    const std::string branch = label == std::string::npos ? "" : build.substr(label + BRANCH.size());
    const size_t end = branch.find(',');
    return branch.empty() || end == 0 ? "unknown" : branch.substr(0, end);
}

int VersionExtension::bundleVersion() {
    return parseInt(packedText("bundleVersion").value_or("1"));
}

std::string VersionExtension::version() {
    return engine::Engine::current().device().applicationVersion;
}

std::string VersionExtension::versionForLog() {
    return fmt::format("{} b{}", version(), bundleVersion());
}

std::optional<std::string> VersionExtension::forcedLang() {
    return packedText("forcedLang");
}

}  // namespace game::services
