#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "platform/engine/Files.h"
#include "platform/engine/UnreadFiles.h"

namespace game::services {

/// A folder in which several files are replaced in one step: after a crash or a power cut, either all of them are new
/// or none is. Each file has a copy beside it, NAME.back, for when it is damaged or gone.
///
/// The new contents are written as NAME.next. The file "commit" then says that all of them are complete, and they take
/// their places. A save that was cut off is finished or undone by recover(). Failures throw std::system_error.
///
/// If the folder is deleted or moved during the run, the next save makes it again, with all files that the run knows.
class SavedFiles {
public:
    struct File {
        std::string name;
        std::string content;
    };

    static constexpr const char* BACKUP = ".back";

    SavedFiles(engine::Files files, const std::string& folder)
        : _files(std::move(files)), _folder(folder), _unread(_files, folder) {}

    /// Throws std::runtime_error rather than replace what this run doesn't know: see UnreadFiles.
    void save(std::vector<File> group);
    /// Whether the folder was deleted or moved, so that a save is due though nothing has changed.
    bool isFolderLost() const { return !_contents.empty() && _unread.hasFolderChanged(); }
    void recover() const;

    /// Nothing where there is no such file, or a folder in its place, which is kept aside. Throws where it can't be
    /// read, and where it has appeared after this run had looked for it in vain.
    std::optional<std::string> read(const std::string& name);
    /// One file, without its backup.
    void overwrite(const std::string& name, std::string_view content) const { _files.write(path(name), content); }
    /// Puts the content of its backup into a file's place. The run goes on from that, so its saves may replace it.
    void restore(const std::string& name, std::string_view content);
    /// Renames a file to NAME.damaged, so that no save replaces it.
    void keepAside(const std::string& name) const;

private:
    /// Throws if one of them must not be replaced.
    void refuseAny(const std::vector<File>& group) const;
    std::string path(std::string_view name) const { return _folder + "/" + std::string(name); }

    engine::Files _files;
    std::string _folder;
    engine::UnreadFiles _unread;
    std::map<std::string, std::string> _contents;  // of all files that this run has read or saved
};

}  // namespace game::services
