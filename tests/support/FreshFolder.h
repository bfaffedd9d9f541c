// A folder for one test.
#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

namespace game::test {

/// Empty when made, and gone with all that is in it when it ends.
class FreshFolder {
public:
    FreshFolder() {
        std::string name = std::filesystem::temp_directory_path() / "game-test.XXXXXX";
        _path = mkdtemp(name.data());
    }
    ~FreshFolder() { std::filesystem::remove_all(_path); }
    FreshFolder(const FreshFolder&) = delete;
    FreshFolder& operator=(const FreshFolder&) = delete;

    const std::filesystem::path& path() const { return _path; }

private:
    std::filesystem::path _path;
};

}  // namespace game::test
