#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/engine/Files.h"

namespace game::services {

/// A folder in which several files are replaced in one step: after a crash or a power cut, either all of them are new
/// or none is. Each file's previous content stays beside it as NAME.back.
///
/// The new contents are written as NAME.next. The file "commit" then says that all of them are complete, and they take
/// their places. A save that was cut off is finished or undone by recover(). Failures throw std::system_error.
class SavedFiles {
public:
    struct File {
        std::string name;
        std::string content;
    };

    static constexpr const char* BACKUP = ".back";

    SavedFiles(engine::Files files, std::string folder) : _files(std::move(files)), _folder(std::move(folder)) {}

    void save(const std::vector<File>& group) const;
    void recover() const;

    std::optional<std::string> read(const std::string& name) const;
    /// One file, without a backup.
    void overwrite(const std::string& name, std::string_view content) const { _files.write(path(name), content); }

private:
    std::string path(std::string_view name) const { return _folder + "/" + std::string(name); }

    engine::Files _files;
    std::string _folder;
};

}  // namespace game::services
