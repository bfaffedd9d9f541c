/*
 * Reads and writes whole files and lists folders. The deep listing descends through the shallow
 * one, so both leave out hidden entries and give a sorted, repeatable order.
 */
#include "tools/makeLibraries/files.h"

#include <fmt/format.h>
#include <unistd.h>

#include <algorithm>
#include <fstream>
#include <stdexcept>

namespace game::tools {

Bytes readFile(const fs::path& file) {
    Bytes content(fs::file_size(file));
    std::ifstream input(file, std::ios::binary);
    if (!input.read(reinterpret_cast<char*>(content.data()), static_cast<std::streamsize>(content.size()))) {
        throw std::runtime_error(fmt::format("{} can't be read", file.string()));
    }
    return content;
}

void writeFile(const fs::path& file, std::span<const std::byte> content) {
    fs::create_directories(fs::absolute(file).parent_path());
    // The leading dot makes listFolder skip a file that an aborted run left behind, and the thread
    // id keeps two threads apart. Staying in the target's folder lets the final rename replace the
    // target in one step.
    const fs::path aside = file.parent_path() / fmt::format(".{}.{}", file.filename().string(), gettid());
    std::ofstream output(aside, std::ios::binary);
    output << asText(content);
    // Closing flushes what is still buffered, so that a full disk shows in the check below.
    output.close();
    if (!output) {
        fs::remove(aside);
        throw std::runtime_error(fmt::format("{} can't be written", file.string()));
    }
    fs::rename(aside, file);
}

std::vector<fs::path> listFolder(const fs::path& folder) {
    std::vector<fs::path> paths;
    if (fs::is_directory(folder)) {
        for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
            if (!entry.path().filename().string().starts_with('.')) {
                paths.push_back(entry.path());
            }
        }
    }
    std::ranges::sort(paths);
    return paths;
}

std::vector<fs::path> listFiles(const fs::path& folder) {
    std::vector<fs::path> files;
    for (const fs::path& path : listFolder(folder)) {
        if (fs::is_directory(path)) {
            std::ranges::move(listFiles(path), std::back_inserter(files));
        } else {
            files.push_back(path);
        }
    }
    return files;
}

}  // namespace game::tools
