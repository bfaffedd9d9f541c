#include "platform/engine/UnreadFiles.h"

#include <fmt/format.h>

#include <stdexcept>

namespace game::engine {

void UnreadFiles::note(const std::string& name, bool isKnown) {
    if (isKnown) {
        _missed.erase(name);
    } else {
        _missed.insert(name);
    }
    _folderId = _files.folderId(_folder);
}

void UnreadFiles::refuse(const std::string& name) const {
    const uint64_t folderId = _files.folderId(_folder);
    if (_folderId != 0 && folderId != 0 && folderId != _folderId) {
        throw std::runtime_error(fmt::format("{} is in another folder than at the start, and is not replaced", name));
    }
    const std::string path = _folder.empty() ? name : _folder + "/" + name;
    if (_missed.contains(name) && _files.exists(path) && !_files.isFolder(path)) {
        throw std::runtime_error(fmt::format("{} was missing or unreadable at the start, and is not replaced", name));
    }
}

}  // namespace game::engine
