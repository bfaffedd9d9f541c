// A small stand-in for the game server, on this machine only. It prints its URL as its first line, and runs until it is
// ended. See StandInServer.h.
#include <iostream>

#include "platform/base/Numbers.h"
#include "platform/engine/Files.h"
#include "tools/standInServer/StandInServer.h"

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
                port = game::parseInt(arguments[i + 1]);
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
