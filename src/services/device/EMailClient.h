#pragma once

#include <string>
#include <string_view>

namespace game::services {

struct EMailClient {
    EMailClient() = delete;

    /// Opens the device's mail program with a prepared letter.
    static void open(std::string_view email, std::string_view subject, std::string_view body);
};

}  // namespace game::services
