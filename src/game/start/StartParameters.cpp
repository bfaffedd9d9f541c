/*
 * Reads the start parameters from a saved login or from the packed copy.
 * loadVarsFromEmbedStartVars() has to come first: it needs an intact packed copy, and sets the
 * store's mode and the platform that getParamsDictionary() relies on. The latter looks for an
 * intact copy, brings a saved login up to date with the package, and otherwise falls back to a
 * copy read without its hash check. useServer() can then point the result elsewhere.
 */
#include "game/start/StartParameters.h"

#include <fmt/format.h>

#include <stdexcept>

#include "assets/ResourcesConfig.h"
#include "platform/util/Cc.h"
#include "platform/util/JsonExtension.h"
#include "player/analytics/trackers/ZARAExtension.h"
#include "player/commands/SessionCommands.h"
#include "player/support/SupportUtil.h"
#include "services/device/InternetExtension.h"
#include "services/text/ErrorT.h"
#include "shell/config/ApplicationConfig.h"

namespace game::app {

using context::AppContext;
using services::InternetExtension;
using services::LocalDataUtil;
using Copy = LocalDataUtil::Copy;

namespace {

constexpr const char* NAME = "config.flashVars";

// In order of preference: both searches below return the first usable copy, so a login wins over
// the package.
constexpr std::pair<Copy, const char*> COPIES[] = {{Copy::Saved, "local"}, {Copy::Embedded, "embed"}};

std::string pingUrl(const std::string& apiHost) {
    return apiHost + (apiHost.ends_with('/') ? "ping" : "/ping");
}

/// A login that isn't a phone's would end each start with an error.
bool isUsable(Copy copy, const Value& reply) {
    const Value& parameters = reply["response"];
    return parameters.isMap() &&
           (copy == Copy::Embedded || shell::ApplicationConfig::runTypeOf(parameters) == shell::PlatformInfo::MOBILE);
}

/// Takes over what an update of the game has changed in the packed parameters since the login. A new server would
/// refuse the former one's token, and the game would stay offline until the next start with a connection.
void takeUpdate(Value parameters, const Value& packedThen, const Value& packedNow) {
    // A login saved without its packed parameters can't be compared, and stays as it is.
    if (!packedThen.isMap() || !packedNow.isMap()) {
        return;
    }
    // Kept from before the loops, which may replace the address.
    const Value server(parameters["apiHost"]);
    for (const auto& [name, value] : packedThen.entries()) {
        if (!packedNow.has(name)) {
            parameters.remove(name);
        }
    }
    for (const auto& [name, value] : packedNow.entries()) {
        // Writes just the names whose packed value has changed, so what the login itself set
        // stays. With a packed value of 1 then and 2 now, the login gets 2; with 1 both times, the
        // login's own 5 remains.
        if (packedThen[name] != value) {
            parameters.set(name, value);
        }
    }
    if (parameters["apiHost"] != server) {
        parameters.remove("token");
    }
}

Value intactParameters(const LocalDataUtil& store) {
    store.getSavedResponse(NAME, "response");  // puts the backup in the place of a damaged or missing login
    bool hasReply = false;
    for (const auto& [copy, name] : COPIES) {
        const std::optional<services::LocalResponseData> stored = store.readResponse(NAME, copy);
        if (!stored) {
            continue;
        }
        // A damaged copy becomes a null reply, which isUsable() refuses, so the search goes on.
        Value reply = stored->isIntact() ? JsonExtension::jsonToDictionary(stored->json) : Value();
        if (isUsable(copy, reply)) {
            takeUpdate(reply.edit("response"), reply[player::PACKED],
                       store.forceGetResponse(NAME, Copy::Embedded)["response"]);
            return reply.edit("response");
        }
        // Remembers whether a copy could be read at all. The last warning then names either the
        // whole record or its response.
        hasReply = hasReply || reply.isMap();
        Cc::warn(fmt::format("{} {}:", name, NAME), stored->json);
    }
    Cc::warn(fmt::format("{}{} is empty!", NAME, hasReply ? "['response']" : ""));
    return {};
}

Value anyParameters(const LocalDataUtil& store) {
    for (const auto& [copy, name] : COPIES) {
        Cc::log(fmt::format("try get {} {} without hash check", name, NAME));
        Value reply = store.forceGetResponse(NAME, copy);
        if (isUsable(copy, reply)) {
            // A login found this way is returned as it is, without takeUpdate().
            return reply.edit("response");
        }
        Cc::warn(fmt::format("{} {}{} is empty!", name, NAME, reply.isNull() ? "" : "['response']"));
    }
    return {};
}

}  // namespace

void StartParameters::loadVarsFromEmbedStartVars(LocalDataUtil& store) {
    const std::optional<services::LocalResponseData> file = store.readResponse(NAME, Copy::Embedded);
    // Stricter than getParamsDictionary(): a packed copy that isn't intact counts as none, and the
    // method throws.
    const Value embedded = file && file->isIntact() ? JsonExtension::jsonToDictionary(file->json) : Value();
    if (embedded.isNull()) {
        throw std::runtime_error(fmt::format("No {} ! {}", NAME, services::ErrorT::DAMAGED_MARK));
    }
    const Value& parameters = embedded["response"];
    const Value& id = parameters["zaraId"];  // a text or a number
    player::ZARAExtension::getInstance().init(id.isNull() ? "" : id.toText(), parameters["zaraKey"].asString());
    store.mode = parameters["mode"].asString();
    Console::instance().opensByGesture = store.mode == "rc" || store.mode == "qa";
    AppContext::getOrAdd<InternetExtension>().PING_URL = pingUrl(parameters["apiHost"].asString());
    const std::string& serverVersion = parameters["serverVersion"].asString();
    assets::ResourcesConfig::getInstance().SERVER_VERSION = serverVersion.empty() ? "unkwnown" : serverVersion;
    const std::string& platform = parameters["socialPlatform"].asString();
    shell::PlatformInfo::setSocialPlatform(platform.empty() ? "GP" : platform);
}

void StartParameters::useServer(Value& parameters, std::string url) {
    // The slash is added first, so that "host" isn't taken for another server than a stored
    // "host/", which would drop the token.
    if (!url.ends_with('/')) {
        url += '/';
    }
    AppContext::getOrAdd<InternetExtension>().PING_URL = pingUrl(url);
    if (parameters["apiHost"] != url) {
        parameters.set("apiHost", url);
        parameters.set("resources", url + "resources/");
        parameters.remove("token");
    }
}

Value StartParameters::getParamsDictionary(const LocalDataUtil& store) {
    Value parameters = intactParameters(store);
    if (parameters.isNull()) {
        // Reached for a missing, a damaged and an unusable record alike. The log is sent even if
        // this search finds nothing either.
        parameters = anyParameters(store);
        player::SupportUtil::sendLog("flashVars");
    }
    if (parameters.isNull()) {
        throw std::runtime_error(fmt::format("{} has no \"response\" ! {}", NAME, services::ErrorT::DAMAGED_MARK));
    }
    // Replaces the platform that the login was saved with by the one set from the packed copy at
    // the start.
    parameters.set("socialPlatform", shell::PlatformInfo::getSocialPlatform());
    return parameters;
}

}  // namespace game::app
