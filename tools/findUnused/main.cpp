// findUnused SOURCE-FOLDER: fails on each function, type and constant in src/ and tools/ that no code there uses,
// unless tools/findUnused/kept.txt tells why it stays; and on each entry there that isn't needed any more.

#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "tools/Lines.h"
#include "tools/findUnused/findUnused.h"

namespace game::tools {

namespace {

namespace fs = std::filesystem;

constexpr std::string_view KEPT = "tools/findUnused/kept.txt";

void readSources(const fs::path& root, const char* folder, std::vector<Source>& sources) {
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(root / folder)) {
        const fs::path& file = entry.path();
        if (file.extension() == ".h" || file.extension() == ".cpp") {
            std::ifstream input(file);
            sources.push_back({fs::relative(file, root).string(), {std::istreambuf_iterator<char>(input), {}}});
        }
    }
}

/// Each reason has its entries under it: a class, a function, or "Class: member member".
std::vector<Kept> readKept(const fs::path& file) {
    std::vector<Kept> kept;
    for (const Line& reason : readLines(file)) {
        for (const Line& line : reason.children) {
            Words words(line.text);
            const std::string_view first = words.next();
            if (!first.ends_with(':')) {
                kept.push_back({std::string(first), line.number});
            }
            while (!words.isAtEnd()) {
                kept.push_back({fmt::format("{}:{}", first, words.next()), line.number});
            }
        }
    }
    return kept;
}

int findUnusedIn(const fs::path& root) {
    std::vector<Source> sources;
    readSources(root, "src", sources);
    readSources(root, "tools", sources);
    std::ranges::sort(sources, {}, &Source::path);
    const std::vector<Kept> kept = readKept(root / KEPT);
    const Unused unused = findUnused(sources, kept);
    for (const std::string& error : unused.found) {
        fmt::print("{}\n", error);
    }
    for (const Kept* entry : unused.neededNoMore) {
        fmt::print("{}:{}: error: {} is used now, or gone\n", KEPT, entry->line, entry->name);
    }
    if (unused.found.empty() && unused.neededNoMore.empty()) {
        return 0;
    }
    fmt::print("Delete what nothing uses, or its entry in {} if it is used; that file has the reasons to stay.\n",
               KEPT);
    return 1;
}

}  // namespace

}  // namespace game::tools

int main(int count, char** arguments) {
    if (count != 2) {
        fmt::print(stderr, "findUnused SOURCE-FOLDER\n");
        return 2;
    }
    try {
        return game::tools::findUnusedIn(arguments[1]);
    } catch (const std::exception& error) {
        fmt::print(stderr, "error: {}\n", error.what());
        return 1;
    }
}
