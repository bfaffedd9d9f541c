/*
 * Holds the start parameters as one Value map and turns entries into typed answers at each call,
 * so a change through a setter is seen by the next reader. init has to come first: it stores the
 * map and then derives the platform and run type from it. The getters differ in what they treat as
 * missing: some test for null, others for empty text.
 */
#include "shell/config/ApplicationConfig.h"

#include <fmt/format.h>

#include "assets/CoreLoaderBase.h"
#include "platform/base/Numbers.h"
#include "platform/base/Utf8.h"
#include "platform/util/Cc.h"
#include "platform/util/JsonExtension.h"
#include "platform/util/StringUtils.h"
#include "services/storage/LocalData.h"

namespace game::shell {

void ApplicationConfig::init(const Value& config) {
    _config = config;
    // isEditor and parameter read _config, so it must be assigned before this line.
    PlatformInfo::setSocialPlatform(isEditor() ? std::string(PlatformInfo::EDITOR) : parameter("socialPlatform"));
    PlatformInfo::setGameRunType(runTypeOf(config));
}

std::string ApplicationConfig::runTypeOf(const Value& parameters) {
    const Value& type = parameters["appType"];
    // A non-empty "appType" wins over "mobile". With no "appType", "mobile" set to "true" gives
    // MOBILE, and anything else gives CANVAS.
    if (!type.isNull() && type != "") {
        return type.toText();
    }
    return std::string(isTrue(parameters["mobile"]) ? PlatformInfo::MOBILE : PlatformInfo::CANVAS);
}

bool ApplicationConfig::isTrue(const Value& parameter) {
    return utf8::lowerCase(parameter.toText()) == "true";
}

void ApplicationConfig::updateParameterValue(std::string_view name, const Value& newValue) {
    // Before init there is no map to change, so the call is logged and ignored.
    if (!_config.isMap()) {
        Cc::error("ApplicationConfig : error! config haven't been inited yet");
        return;
    }
    // Logged before the change, while the old value can still be read.
    Cc::warn(fmt::format("ApplicationConfig : changing `{}` : '{}' => '{}'", name, getParameter(name).toText(),
                         newValue.toText()));
    _config.set(name, newValue);
}

void ApplicationConfig::disableLiderboardRawardForAdmins() const {
    services::LocalData& preferences = services::LocalData::getInstance();
    if (isAdmin() && preferences.getString("leaderboard_reward_disabled").empty()) {
        preferences.setString("leaderboard_reward_disabled", "disabled");
    }
}

// Accepts booleans, texts and numbers: true gives 1, "12" gives 12, and a text that isn't a number
// gives 0.
int ApplicationConfig::number(std::string_view name) const {
    const Value& value = getParameter(name);
    if (value.isBool()) {
        return value.asBool();
    }
    return toInt(value.isString() ? parseNumber(value.asString()).value_or(0) : value.asDouble());
}

std::string ApplicationConfig::mode() const {
    return utf8::upperCase(parameter("mode"));
}

std::optional<std::string> ApplicationConfig::appId() const {
    // Only null counts as missing; an empty text comes back as an empty string, not as nullopt.
    return getParameter("appId").isNull() ? std::nullopt : std::optional(parameter("appId"));
}

std::string ApplicationConfig::serverVersion() const {
    const std::string version = parameter("serverVersion");
    return version.empty() ? "unknown" : version;
}

int ApplicationConfig::actualBundleVersion() const {
    // The default applies to null alone; other values go through parseInt as text.
    return getParameter("actualBundleVersion").isNull() ? 1 : parseInt(parameter("actualBundleVersion"));
}

void ApplicationConfig::setSocialId(std::string_view id) {
    if (_config.isMap()) {
        _config.set("socialId", id);
    }
}

void ApplicationConfig::setAccount(std::string_view token, std::string_view network, std::string_view socialId) {
    _config.set("token", token);
    _config.set("network", network);
    _config.set("socialId", socialId);
}

void ApplicationConfig::setServerLang(std::string_view lang) {
    // An unchanged language isn't saved again, but its texts are loaded below in either case.
    if (serverLang() != lang) {
        _config.set("lang", lang);
        services::LocalData::getInstance().setString("language", lang);
    }
    // The parameter is set before this, so code that reads serverLang during loading gets the new
    // language.
    if (assets::CoreLoaderBase* loader = assets::CoreLoaderBase::getInstance()) {
        loader->loadLanguage();
    }
}

bool ApplicationConfig::isSocialNetworkAllowed(std::string_view code) const {
    const std::string allowed = parameter("allowedSocialNetworks");
    // An empty list allows every network. Otherwise the code is searched for inside the text, so
    // "FB" is found in "FB,XX".
    return allowed.empty() || allowed.find(code) != std::string::npos;
}

bool ApplicationConfig::isSocialNetworkFacebookAllowedOnly() const {
    const std::string allowed = parameter("allowedSocialNetworks");
    // The whole text must be "FB", so "FB,XX" gives false; an empty list gives true.
    return allowed.empty() || allowed == "FB";
}

Value ApplicationConfig::relativeGames() const {
    const Value& games = getParameter("relativeGames");
    // A value that isn't text is returned as it is; text is parsed as JSON.
    if (!games.isString()) {
        return Value(games);
    }
    Value parsed = JsonExtension::jsonToDictionary(games.asString());
    if (parsed.isNull()) {
        // Text that can't be parsed is logged, and the caller gets null, as when there are no
        // games.
        Cc::error(fmt::format("Invalid relative games JSON => \"{}\"", games.asString()));
    }
    return parsed;
}

std::string ApplicationConfig::gameUrl() const {
    const std::string url = parameter("gameUrl");
    // Falls back to the rating page, which may itself be empty.
    return url.empty() ? rateUrl() : url;
}

}  // namespace game::shell
