#pragma once

#include <string>

#include "assets/sources/ResourceLoadParams.h"
#include "platform/engine/WebRequest.h"

namespace game::assets {

/// What a loader is asked for: a library, or an answer of a server.
struct RequestData {
    std::string url;
    /// The library's path on the server; also its name in the stores of this device.
    std::string localUrl = {};
    /// None for an answer of a server.
    Ref<ResourceLoadParams> libData = {};
    /// What is posted, if anything.
    decltype(engine::WebRequest::body) data = {};
    /// Sent with what is posted, in place of the usual ones of the same name.
    engine::WebHeaders requestHeaders = {};
    /// The device has a copy of the library that will do, so a slow server isn't waited for.
    bool hasSpareCopy = false;

    void addHeader(std::string name, std::string value) {
        requestHeaders.emplace_back(std::move(name), std::move(value));
    }
};

}  // namespace game::assets
