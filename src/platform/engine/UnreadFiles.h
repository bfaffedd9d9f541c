// Which of the game's files a run must not replace.
#pragma once

#include <set>
#include <string>

#include "platform/engine/Files.h"

namespace game::engine {

/// Keeps a run from saving over files that it couldn't find or read when it wanted to, and from saving anything in
/// another folder than it has begun with: a disk that is mounted late may hold the player's progress. It watches one
/// folder.
class UnreadFiles {
public:
    /// An empty `folder` is that of all files.
    explicit UnreadFiles(Files files, std::string folder = {}) : _files(std::move(files)), _folder(std::move(folder)) {}

    /// Call before each access to a file. Throws std::runtime_error if the file is there now, and this run neither has
    /// read it nor written it, or if the folder is another one.
    void refuse(const std::string& name) const;
    /// Call after each attempt to read a file, and after each write.
    void note(const std::string& name, bool isKnown);

private:
    Files _files;
    std::string _folder;
    std::set<std::string> _missed;
    uint64_t _folderId = 0;  // as of the last call of note()
};

}  // namespace game::engine
