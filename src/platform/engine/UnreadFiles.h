// Which of the game's files a run must not replace.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/engine/Files.h"

namespace game::engine {

/// Keeps a run from saving over files that it couldn't find or read when it wanted to, and over those of another folder
/// that has taken the place of its own: a disk that is mounted late may hold the player's progress. It watches one
/// folder.
class UnreadFiles {
public:
    /// An empty `folder` is that of all files.
    explicit UnreadFiles(Files files, std::string folder = {}) : _files(std::move(files)), _folder(std::move(folder)) {}

    /// Call before each access to a file. Throws std::runtime_error if the file is there now, and this run neither has
    /// read it nor written it, or if the folder is another one that holds any of the run's files.
    void refuse(const std::string& name) const;
    /// Call after each attempt to read a file, and after each write.
    void note(const std::string& name, bool isKnown);

    /// Whether the folder isn't the one of the last note(), so that it lacks what was saved there: it was deleted or
    /// moved, or is back after that.
    bool hasFolderChanged() const;

private:
    std::string pathOf(const std::string& name) const { return _folder.empty() ? name : _folder + "/" + name; }
    bool isThere(const std::string& name) const;

    Files _files;
    std::string _folder;
    std::map<std::string, bool> _isKnown;            // by the files' names
    std::vector<Ref<const OpenFolder>> _ownFolders;  // the latest one last
};

}  // namespace game::engine
