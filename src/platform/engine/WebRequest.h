// What is asked of a server, and what it answers.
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

/// Fields in the order in which they are sent. With bytes among them they go as the parts of a multipart message, each
/// of the bytes as a file called like its field with ".zip" added; else as one encoded line.
using WebForm = std::vector<std::pair<std::string, std::variant<std::string, Bytes>>>;

/// Fetched with GET when there is no body, else posted.
struct WebRequest {
    std::string url;  ///< http or https
    WebHeaders headers = {};
    std::variant<std::monostate, std::string, WebForm> body = {};
};

struct WebLimits {
    long secondsWithoutProgress = 20;
    size_t replyBytes = size_t{256} << 20;
};

struct WebReply {
    std::string error = {};  ///< empty when all went well; a status of 400 and above is an error
    int status = 0;
    WebHeaders headers = {};
    Bytes body = {};  ///< as the server packed it

    /// The value of a header, whatever the case of the letters in its name.
    std::optional<std::string> header(std::string_view name) const;
};

}  // namespace game::engine
