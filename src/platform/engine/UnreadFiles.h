// Which of the game's files a run must not replace.
#pragma once

#include <set>
#include <string>

#include "platform/engine/Files.h"

namespace game::engine {

/// Keeps a run from saving over files that it couldn't find or read when it wanted to: a disk that is mounted late, or
/// a folder without access, may hold the player's progress. It watches one folder.
class UnreadFiles {
public:
    /// An empty `folder` is that of all files.
    explicit UnreadFiles(Files files, std::string folder = {}) : _files(std::move(files)), _folder(std::move(folder)) {}

    /// Call after each attempt to read a file, and after each write.
    void note(const std::string& name, bool isKnown);
    /// Throws std::runtime_error if the file is there now, and this run neither has read it nor written it.
    void refuse(const std::string& name) const;

private:
    Files _files;
    std::string _folder;
    std::set<std::string> _missed;
    uint64_t _folderId = 0;  // as of the last call of note(): another folder in its place holds other files
};

}  // namespace game::engine
