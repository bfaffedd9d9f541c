/*
 * Builds a command's URL, body and headers. Both kinds of request let the method fill a map of
 * variables, which then becomes form fields or a JSON text; only the form starts from the token
 * and gets the client's headers.
 */
#include "net/RequestFactory.h"

#include <fmt/format.h>

#include "platform/base/Json.h"
#include "services/device/VersionExtension.h"

namespace game::net {

namespace {

std::string domainUrl(std::string apiUrl, const MethodFlags& flags) {
    // The host becomes a path segment: with the host eu, /m3api/ turns into /eu/m3api/. A URL
    // without /m3api ignores the host.
    if (const size_t at = apiUrl.find("/m3api"); !flags.host.empty() && at != std::string::npos) {
        apiUrl.insert(at, fmt::format("/{}", flags.host));
    }
    return apiUrl.append(flags.apiDomain);
}

std::variant<std::string, Bytes> toFormField(const Value& value) {
    if (const Ref<Box<Bytes>> file = value.asObject<Box<Bytes>>()) {
        return file->value;
    }
    if (value.isBool()) {
        return std::string(value.asBool() ? "True" : "False");
    }
    // A null variable is still sent, as an empty field.
    return value.isNull() ? std::string() : value.toText();
}

}  // namespace

assets::RequestData RequestFactory::createRequest(Method& method, const ClientInfo& client) const {
    // The token goes in before the method adds its variables, because a batch signs only when it
    // finds one there.
    Value vars = Value::map({{"token", token}});
    method.addParamsIntoURLVariables(vars);
    engine::WebForm form;
    for (const auto& [name, value] : vars.entries()) {
        form.emplace_back(name, toFormField(value));
    }
    assets::RequestData request{
        .url = fmt::format("{}/{}{}", domainUrl(apiUrl, method.flags()), method.method(), method.getTokenQuery(token)),
        .data = std::move(form)};
    request.addHeader("X-M3ClientVersion", services::VersionExtension::clientBuildVersion());
    request.addHeader("X-M3ClientPlatform", client.platform);
    if (client.isMobile) {
        request.addHeader("X-M3ClientBundleVersion", std::to_string(services::VersionExtension::bundleVersion()));
    }
    return request;
}

assets::RequestData RequestFactory::createJsonRequest(Method& method, std::string_view networkPrefix) const {
    Value vars = Value::map();
    method.addParamsIntoURLVariables(vars);
    // Nothing separates the prefix from the method name, so a prefix that is a path segment has to
    // end with its own slash.
    return {.url = fmt::format("{}/{}{}", domainUrl(apiUrl, method.flags()), networkPrefix, method.method()),
            .data = writeJson(vars),
            .requestHeaders = {{"Content-type", "application/json"}}};
}

}  // namespace game::net
