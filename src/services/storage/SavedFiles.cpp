#include "services/storage/SavedFiles.h"

namespace game::services {

namespace {

constexpr std::string_view NEXT_SUFFIX = ".next";
constexpr const char* COMMIT_FILE = "commit";

}  // namespace

void SavedFiles::save(const std::vector<File>& group) const {
    recover();  // what a failed save has left must not be committed with this one
    for (const File& file : group) {
        overwrite(file.name + std::string(NEXT_SUFFIX), file.content);
    }
    overwrite(COMMIT_FILE, "");
    recover();
}

void SavedFiles::recover() const {
    const bool isCommitted = _files.exists(path(COMMIT_FILE));
    for (const std::string& name : _files.list(_folder)) {
        const bool isNext = name.ends_with(NEXT_SUFFIX);
        if (name.starts_with('.') || (isNext && !isCommitted)) {  // with a dot: left by a write that was cut off
            _files.remove(path(name));
        } else if (isNext) {
            const std::string target = path(name.substr(0, name.size() - NEXT_SUFFIX.size()));
            if (_files.exists(target)) {
                _files.rename(target, target + BACKUP);
            }
            _files.rename(path(name), target);
        }
    }
    _files.remove(path(COMMIT_FILE));
}

std::optional<std::string> SavedFiles::read(const std::string& name) const {
    return _files.exists(path(name)) ? std::optional(_files.readText(path(name))) : std::nullopt;
}

}  // namespace game::services
