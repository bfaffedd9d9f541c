#pragma once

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
    /// The device has a copy of the library that will do, so a slow server isn't waited for.
    bool hasSpareCopy = false;

    void addHeader(std::string name, std::string value) {
        requestHeaders.emplace_back(std::move(name), std::move(value));
    }
};

}  // namespace game::assets
