// Packs the game's content into the libraries that it loads.
//
//     packLibraries CONTENT-FOLDER LIBRARIES-FOLDER

#include <fmt/format.h>

#include <iostream>

#include "packing/LibraryPacker.h"

int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << "packLibraries CONTENT-FOLDER LIBRARIES-FOLDER\n";
        return 2;
    }
    try {
        for (const std::string& library : game::tools::LibraryPacker(arguments[1], arguments[2]).pack()) {
            std::cout << library << '\n';
        }
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
