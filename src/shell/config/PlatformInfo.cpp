#include "shell/config/PlatformInfo.h"

#include <fmt/format.h>

#include <stdexcept>

namespace game::shell {

void PlatformInfo::setGameRunType(std::string_view type) {
    getInstance()._appType = type;
    if (type != MOBILE && type != CANVAS && type != MOBILE_CANVAS) {
        throw std::invalid_argument(fmt::format("Unknown app type {}", type));
    }
}

}  // namespace game::shell
