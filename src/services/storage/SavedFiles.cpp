/*
 * Makes saves crash-proof with a journal of temporary files: save() writes everything aside and
 * then creates the commit file, and recover() moves the new files into place. As recover() goes
 * only by what is in the folder, it serves both as the last step of a save and as the clean-up
 * after one that was cut off. _unread guards against replacing files that this run doesn't know,
 * and _contents lets a lost folder be filled again.
 */
#include "services/storage/SavedFiles.h"

#include <algorithm>
#include <system_error>

namespace game::services {

namespace {

constexpr std::string_view NEXT_SUFFIX = ".next";
constexpr const char* COMMIT_FILE = "commit";
constexpr const char* DAMAGED = ".damaged";

/// Also where a folder is in the way, which a rename alone can't replace.
void replace(const engine::Files& files, const std::string& target, const std::string& source) {
    if (files.isFolder(target)) {
        files.remove(target);
    }
    files.rename(source, target);
}

}  // namespace

void SavedFiles::save(std::vector<File> group) {
    if (_unread.hasFolderChanged()) {
        // A file that is already in the group keeps the group's content, which is newer than the
        // remembered one.
        for (const auto& [name, content] : _contents) {
            if (std::ranges::find(group, name, &File::name) == group.end()) {
                group.push_back({name, content});
            }
        }
    }
    refuseAny(group);
    recover();  // what a failed save has left must not be committed with this one
    for (const File& file : group) {
        for (const char* copy : {"", BACKUP}) {
            overwrite(file.name + copy + std::string(NEXT_SUFFIX), file.content);
        }
    }
    refuseAny(group);  // another folder may have taken the place of this one in the meantime
    // Noted before the commit: from then on, recover() may put these files in place even if this
    // save throws, and a later save must still accept them.
    for (const File& file : group) {
        for (const char* copy : {"", BACKUP}) {
            _unread.note(file.name + copy, true);
        }
    }
    overwrite(COMMIT_FILE, "");
    for (const File& file : group) {
        _contents[file.name] = file.content;
    }
    recover();
}

void SavedFiles::refuseAny(const std::vector<File>& group) const {
    for (const File& file : group) {
        for (const char* copy : {"", BACKUP}) {
            _unread.refuse(file.name + copy);
        }
    }
}

void SavedFiles::recover() const {
    const bool isCommitted = _files.exists(path(COMMIT_FILE)) && !_files.isFolder(path(COMMIT_FILE));
    for (const std::string& name : _files.list(_folder)) {
        const bool isNext = name.ends_with(NEXT_SUFFIX);
        // Without the commit file, the new contents may be incomplete and are dropped.
        if (name.starts_with('.') || (isNext && !isCommitted)) {  // with a dot: left by a write that was cut off
            _files.remove(path(name));
        } else if (isNext) {
            replace(_files, path(name.substr(0, name.size() - NEXT_SUFFIX.size())), path(name));
        }
    }
    // Goes last: if a rename fails, the commit file stays, and the next call moves the files that
    // are left.
    _files.remove(path(COMMIT_FILE));
}

std::optional<std::string> SavedFiles::read(const std::string& name) {
    _unread.refuse(name);
    // Stays false if the file is missing or reading it throws.
    _unread.note(name, false);
    if (_files.isFolder(path(name))) {
        keepAside(name);
        return std::nullopt;
    }
    try {
        std::string content = _files.readText(path(name));
        _unread.note(name, true);
        // Backups are not remembered, since save() derives them from the main file and would
        // otherwise write NAME.back.back.
        if (!name.ends_with(BACKUP)) {
            _contents[name] = content;
        }
        return content;
    } catch (const std::system_error& error) {
        if (error.code() != std::errc::no_such_file_or_directory) {
            throw;
        }
        return std::nullopt;
    }
}

void SavedFiles::restore(const std::string& name, std::string_view content) {
    _unread.note(name, true);
    _contents[name] = content;
    if (_files.exists(path(name))) {
        keepAside(name);
    }
    overwrite(name, content);
}

void SavedFiles::keepAside(const std::string& name) const {
    replace(_files, path(name) + DAMAGED, path(name));
}

}  // namespace game::services
