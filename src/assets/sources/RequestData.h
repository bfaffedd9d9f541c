#pragma once

#include <optional>
#include <string>

#include "assets/sources/ResourceLoadParams.h"
#include "platform/engine/WebRequest.h"

namespace game::assets {

/// A request to a loader: for a library, or for a server reply.
struct RequestData {
    std::string url;
    /// The library's path on the server; also its name in the stores of this device.
    std::string localUrl = {};
    /// Null for a server reply.
    Ref<ResourceLoadParams> libData = {};
    /// The POST body, if any.
    decltype(engine::WebRequest::body) data = {};
    /// Headers sent with a POST; they replace the default headers of the same name.
    engine::WebHeaders requestHeaders = {};
    /// Seconds for the whole transfer. Without it, a transfer that makes progress goes on.
    std::optional<double> timeLimit = {};

    void addHeader(std::string name, std::string value) {
        requestHeaders.emplace_back(std::move(name), std::move(value));
    }
};

}  // namespace game::assets
