// HTTP requests and replies.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "platform/base/Bytes.h"

namespace game::engine {

using WebHeaders = std::vector<std::pair<std::string, std::string>>;

/// Fields in the order in which they are sent. If any field holds bytes, the form is sent as a multipart message, with
/// each such field as a file named after its field with ".zip" added; otherwise it is URL-encoded.
using WebForm = std::vector<std::pair<std::string, std::variant<std::string, Bytes>>>;

/// Fetched with GET when there is no body, else posted.
struct WebRequest {
    std::string url;  ///< http or https
    WebHeaders headers = {};
    std::variant<std::monostate, std::string, WebForm> body = {};
};

struct WebLimits {
    long secondsWithoutProgress = 20;  ///< 0 for no limit
    size_t replyBytes = size_t{256} << 20;
};

struct WebReply {
    std::string error = {};  ///< empty when all went well; a status of 400 and above is an error
    int status = 0;
    WebHeaders headers = {};
    Bytes body = {};  ///< still compressed, if the server compressed it

    /// The value of a header; the name is case-insensitive.
    std::optional<std::string> header(std::string_view name) const;
};

}  // namespace game::engine
