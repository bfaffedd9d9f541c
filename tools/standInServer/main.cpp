// A small stand-in for the game server, on this machine only. It prints its URL as its first line, and runs until it is
// ended. See StandInServer.h.
#include <fmt/format.h>

#include <charconv>
#include <cstdint>
#include <iostream>

#include "platform/engine/Files.h"
#include "tools/standInServer/StandInServer.h"

namespace {

uint16_t parsePort(std::string_view text) {
    uint16_t port = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), port);
    if (error != std::errc() || end != text.data() + text.size()) {
        throw std::invalid_argument(fmt::format("\"{}\" is not a port", text));
    }
    return port;
}

}  // namespace

int main(int count, char** arguments) {
    try {
        std::filesystem::path folder = game::engine::Files().folder() / "standInServer";
        int port = 0;
        for (int i = 1; i < count; i += 2) {
            const std::string_view name = arguments[i];
            if (i + 1 == count || (name != "--folder" && name != "--port")) {
                throw std::invalid_argument("usage: standInServer [--folder FOLDER_OF_THE_PLAYERS] [--port PORT]");
            }
            if (name == "--folder") {
                folder = arguments[i + 1];
            } else {
                port = parsePort(arguments[i + 1]);
            }
        }
        game::stand_in::StandInServer server(folder, port);
        std::cout << server.url() << std::endl;
        server.run();
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
