// The game's persistent files.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Bytes.h"
#include "platform/base/Object.h"

namespace game::engine {

/// A folder that is kept open. This tells it from any other that takes its place: the number by which a file system
/// knows a folder is sure to stay only as long as somebody uses it.
class OpenFolder : public Object {
public:
    /// Takes over the descriptor.
    explicit OpenFolder(int descriptor) : _descriptor(descriptor) {}
    ~OpenFolder() override;

    bool isSameAs(const OpenFolder& other) const;

private:
    int _descriptor;
};

/// Files by name in one folder that is private to the player. Names may include subfolders, which are created on
/// writing; a name that leads out of the folder throws std::invalid_argument. Any other failure throws
/// std::system_error.
class Files {
public:
    /// An empty path selects the user's data folder for this game.
    explicit Files(std::filesystem::path folder = {});

    const std::filesystem::path& folder() const { return _folder; }

    bool exists(std::string_view name) const;
    bool isFolder(std::string_view name) const;
    /// The file's size in bytes; 0 if there is no such file.
    size_t size(std::string_view name) const;
    Bytes read(std::string_view name) const;
    std::string readText(std::string_view name) const;

    /// Atomic: even after a crash or a power cut, the file holds either the old content or all of the new.
    void write(std::string_view name, std::span<const std::byte> content) const;
    void write(std::string_view name, std::string_view text) const { write(name, asBytes(text)); }

    /// For logs: appends without waiting for the disk.
    void append(std::string_view name, std::string_view text) const;

    void rename(std::string_view from, std::string_view to) const;
    void makeFolder(std::string_view name) const;
    /// Removes a file, or a folder with its content. A missing one is not an error.
    void remove(std::string_view name) const;
    /// Names of what is directly in a folder, sorted; none where there is no folder.
    std::vector<std::string> list(std::string_view folder = {}) const;

    /// Null where there is no such folder.
    Ref<const OpenFolder> openFolder(std::string_view folder = {}) const;

    int freeMegabytes() const;
    int totalMegabytes() const;

    /// Whether the exception from a read means that the file may be there, but can't be read, as after a run as another
    /// user.
    static bool isWithoutAccess(const std::exception& error);
    /// Whether the exception from a write means that the disk is full.
    static bool isDiskFull(const std::exception& error);

private:
    std::filesystem::path place(std::string_view name) const;

    std::filesystem::path _folder;
};

}  // namespace game::engine
