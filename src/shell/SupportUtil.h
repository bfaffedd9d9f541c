#pragma once

#include <string_view>

namespace game::shell {

struct SupportUtil {
    SupportUtil() = delete;

    /// Sends the server what has been logged. The type says why, such as "err".
    static void sendLog(std::string_view type);
};

}  // namespace game::shell
