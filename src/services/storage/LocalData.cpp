#include "services/storage/LocalData.h"

#include <fmt/format.h>

#include "platform/base/Numbers.h"

namespace game::services {

void LocalData::init(const std::optional<std::string>& appId) {
    getInstance()._cookie = Cookie(appId.value_or(DEFAULT_PREFIX));
}

double LocalData::getFloat(std::string_view name) const {
    return parseNumber(_cookie.getString(name)).value_or(_cookie.getFloat(name));
}

void LocalData::setInt(std::string_view name, int value) {
    _cookie.setInt(name, value);
    Cookie::flush();
}

void LocalData::setString(std::string_view name, std::string_view value) {
    _cookie.setString(name, value);
    Cookie::flush();
}

void LocalData::setFloat(std::string_view name, double value) {
    setString(name, fmt::format("{}", value));
}

}  // namespace game::services
