// What the game keeps on the machine.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Bytes.h"

namespace game::engine {

/// Files by name in one folder that is the player's alone. Names may have folders before them, which are made when
/// something is written, but never lead out: those throw std::invalid_argument. All else that fails throws
/// std::system_error with one clear message.
class Files {
public:
    /// The user's own place for this game when empty.
    explicit Files(std::filesystem::path folder = {});

    const std::filesystem::path& folder() const { return _folder; }

    bool exists(std::string_view name) const;
    /// In bytes; 0 where there is no such file.
    size_t size(std::string_view name) const;
    Bytes read(std::string_view name) const;
    std::string readText(std::string_view name) const;

    /// Whoever reads, even after a crash or a power cut, finds either the old content or all of the new.
    void write(std::string_view name, std::span<const std::byte> content) const;
    void write(std::string_view name, std::string_view text) const { write(name, asBytes(text)); }

    /// For logs: added at the end, and not waited for.
    void append(std::string_view name, std::string_view text) const;

    void rename(std::string_view from, std::string_view to) const;
    void makeFolder(std::string_view name) const;
    /// With all that is in it. Fine when there is nothing.
    void remove(std::string_view name) const;
    /// Names of what is directly in a folder, sorted; none where there is no folder.
    std::vector<std::string> list(std::string_view folder = {}) const;

    int freeMegabytes() const;
    int totalMegabytes() const;

    /// Whether this is what a write throws when there is no room left.
    static bool isDiskFull(const std::exception& error);

private:
    std::filesystem::path place(std::string_view name) const;

    std::filesystem::path _folder;
};

}  // namespace game::engine
