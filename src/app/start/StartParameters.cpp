/*
 * Reads the start parameters from a store with a saved and an embedded copy. The embedded copy
 * alone gives the store's mode, the ping address, the server version and the platform. The
 * dictionary for the game is looked up in both copies, first only if intact, then in any state. It
 * takes its platform from PlatformInfo, which is set while the embedded copy is read, so that step
 * comes first.
 */
#include "app/start/StartParameters.h"

#include <stdexcept>

#include "app/SupportUtil.h"
#include "app/start/PlatformInfo.h"
#include "assets/sources/NetworkLoadingItem.h"
#include "services/Cc.h"
#include "services/InternetExtension.h"
#include "services/JsonExtension.h"

namespace game::app {

using net::LocalDataUtil;
using services::Cc;
using Copy = LocalDataUtil::Copy;

namespace {

constexpr const char* NAME = "config.flashVars";

// The order is the priority: the embedded copy counts only where the saved one is missing or
// unusable.
constexpr std::pair<Copy, const char*> COPIES[] = {{Copy::Saved, "local"}, {Copy::Embedded, "embed"}};

Value intactParameters(const LocalDataUtil& store) {
    for (const auto& [copy, name] : COPIES) {
        const std::optional<net::LocalResponseData> stored = store.readResponse(NAME, copy);
        if (!stored) {
            continue;
        }
        // A failed check gives a null value, whose "response" is no map, so it ends in the same
        // warning as a reply of the wrong shape.
        const Value reply = stored->isIntact() ? services::JsonExtension::jsonToDictionary(stored->json) : Value();
        if (reply["response"].isMap()) {
            return reply["response"];
        }
        Cc::warn(fmt::format("{} {} is damaged:", name, NAME), stored->json);
    }
    return {};
}

Value anyParameters(const LocalDataUtil& store) {
    for (const auto& [copy, name] : COPIES) {
        Cc::log(fmt::format("try get {} {} without hash check", name, NAME));
        const Value reply = store.forceGetResponse(NAME, copy);
        if (reply["response"].isMap()) {
            return reply["response"];
        }
        Cc::warn(fmt::format("{} {}{} is empty!", name, NAME, reply.isNull() ? "" : "['response']"));
    }
    return {};
}

}  // namespace

void StartParameters::loadVarsFromEmbedStartVars(LocalDataUtil& store) {
    const Value embedded = store.forceGetResponse(NAME, Copy::Embedded);
    if (embedded.isNull()) {
        throw std::runtime_error("Use dynamic downloader to download commands from server");
    }
    const Value& parameters = embedded["response"];
    store.mode = parameters["mode"].asString();
    services::InternetExtension::PING_URL = parameters["apiHost"].asString() + "/ping";
    const std::string& serverVersion = parameters["serverVersion"].asString();
    assets::NetworkLoadingItem::SERVER_VERSION = serverVersion.empty() ? "unkwnown" : serverVersion;
    const std::string& platform = parameters["socialPlatform"].asString();
    PlatformInfo::setSocialPlatform(platform.empty() ? "GP" : platform);
}

Value StartParameters::getParamsDictionary(const LocalDataUtil& store) {
    Value parameters = intactParameters(store);
    if (parameters.isNull()) {
        // Neither copy was intact, so now a map under "response" is enough, whatever the hash
        // says.
        parameters = anyParameters(store);
        SupportUtil::sendLog("flashVars");
    }
    if (parameters.isMap()) {
        // Replaces the platform that came with the reply, if any, by the one in use.
        parameters.set("socialPlatform", PlatformInfo::getSocialPlatform());
    }
    return parameters;
}

}  // namespace game::app
