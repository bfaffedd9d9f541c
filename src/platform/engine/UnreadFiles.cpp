/*
 * Decides whether a file may be replaced, from what note() has recorded: whether each name could
 * be read or written, and which folders were open at the time. refuse() compares that with the
 * disk as it is now, and throws on a conflict. A name that was never noted passes the check by
 * name.
 */
#include "platform/engine/UnreadFiles.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

namespace game::engine {

void UnreadFiles::note(const std::string& name, bool isKnown) {
    _isKnown[name] = isKnown;
    if (const Ref<const OpenFolder> folder = _files.openFolder(_folder)) {
        // An equal folder is taken out before it is added again, which avoids duplicates and keeps
        // the latest one last for hasFolderChanged().
        std::erase_if(_ownFolders, [&](const auto& own) { return own->isSameAs(*folder); });
        _ownFolders.push_back(folder);
    }
}

bool UnreadFiles::isThere(const std::string& name) const {
    return _files.exists(pathOf(name)) && !_files.isFolder(pathOf(name));
}

void UnreadFiles::refuse(const std::string& name) const {
    const Ref<const OpenFolder> folder = _files.openFolder(_folder);
    // Without an open folder now, or one from an earlier note(), there is nothing to compare, and
    // the folder counts as the run's own.
    const bool isOwn = !folder || _ownFolders.empty() ||
                       std::ranges::any_of(_ownFolders, [&](const auto& own) { return own->isSameAs(*folder); });
    if (!isOwn && std::ranges::any_of(_isKnown, [this](const auto& file) { return isThere(file.first); })) {
        throw std::runtime_error(fmt::format("{} is in another folder than at the start, and is not replaced", name));
    }
    const auto noted = _isKnown.find(name);
    if (noted != _isKnown.end() && !noted->second && isThere(name)) {
        throw std::runtime_error(fmt::format("{} was missing or unreadable at the start, and is not replaced", name));
    }
}

bool UnreadFiles::hasFolderChanged() const {
    const Ref<const OpenFolder> folder = _files.openFolder(_folder);
    // Only the latest folder counts here: after notes in A and then B, a return to A is a change,
    // though refuse() still accepts A as its own.
    return !_ownFolders.empty() && !(folder && _ownFolders.back()->isSameAs(*folder));
}

}  // namespace game::engine
