#pragma once

#include "assets/sources/RequestData.h"
#include "net/IApiHost.h"
#include "net/Method.h"

namespace game::net {

/// Turns commands into HTTP requests.
class RequestFactory {
public:
    Value token;         ///< the session's token; null before the first login
    std::string apiUrl;  ///< ends with a slash

    bool hasToken() const { return !token.asString().empty(); }

    /// A form with the token and the command's variables. A variable that holds a Box<Bytes> becomes a file.
    assets::RequestData createRequest(Method& method, const ClientInfo& client) const;
    /// The variables as a JSON body, without the token.
    assets::RequestData createJsonRequest(Method& method, std::string_view networkPrefix) const;
};

}  // namespace game::net
