/*
 * Reads and writes the game's files below one folder, by names relative to it. The methods that
 * take a name turn it into a path with place(), which refuses names that lead outside. Whole files
 * are replaced by writing a temporary file and renaming it, so readers find the old content or the
 * new, never half of it. Failures to read or change a file are thrown as std::system_error, which
 * the last two functions sort into kinds for the caller, while the queries answer false, zero or
 * nothing.
 */
#include "platform/engine/Files.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <system_error>

#include "platform/engine/zeroedBytes.h"

namespace game::engine {

namespace {

namespace fs = std::filesystem;

constexpr mode_t OWNER_ONLY = 0600;
constexpr const char* FOLDER_NAME = "farm-match3";

[[noreturn]] void fail(std::string_view verb, const fs::path& path, std::error_code code) {
    throw std::system_error(code, fmt::format("can't {} {}", verb, path.string()));
}

// Takes the reason from errno, so call it right after the system call that failed, before another
// one can change it.
[[noreturn]] void fail(std::string_view verb, const fs::path& path) {
    fail(verb, path, {errno, std::generic_category()});
}

/// An open file.
class Descriptor {
public:
    explicit Descriptor(int number) : _number(number) {}
    // A copy would close the same number twice, and by then it might belong to another file.
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;
    ~Descriptor() {
        if (_number >= 0) {
            close(_number);
        }
    }
    operator int() const { return _number; }

private:
    int _number;
};

bool writeAll(int file, std::span<const std::byte> content) {
    while (!content.empty()) {
        const ssize_t written = ::write(file, content.data(), content.size());
        if (written < 0 && errno != EINTR) {
            return false;
        }
        // A write may take only part: of 10 bytes it may accept 4, and the next round offers the
        // other 6. After an interruption the result is -1, which counts as 0 here, so the same
        // bytes are offered again.
        content = content.subspan(static_cast<size_t>(std::max<ssize_t>(written, 0)));
    }
    return true;
}

/// Makes sure that a file's new name survives a power cut.
bool syncFolder(const fs::path& folder) {
    const Descriptor file(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    return file >= 0 && fsync(file) == 0;
}

template <class Content>
Content readAll(const fs::path& path, Content (*roomFor)(size_t)) {
    const Descriptor file(open(path.c_str(), O_RDONLY | O_CLOEXEC));
    struct stat about{};
    if (file < 0 || fstat(file, &about) != 0) {
        fail("open", path);
    }
    // The size found now is the most that is read: what is appended meanwhile is left out. If the
    // file has become shorter, reading stops at its end and the content is cut to what arrived.
    Content content = roomFor(static_cast<size_t>(about.st_size));
    size_t filled = 0;
    while (filled < content.size()) {
        const ssize_t count = read(file, content.data() + filled, content.size() - filled);
        if (count < 0 && errno != EINTR) {
            fail("read", path);
        }
        if (count == 0) {
            break;
        }
        filled += static_cast<size_t>(std::max<ssize_t>(count, 0));
    }
    content.resize(filled);
    return content;
}

void makeFolders(const fs::path& folder) {
    std::error_code failed;
    if (fs::is_directory(folder, failed)) {
        return;
    }
    // Makes the parents first: for a/b/c with only a present, b is made and then c. The recursion
    // ends at a folder that exists, at the root or at a relative path's first part.
    if (folder.has_parent_path() && folder.parent_path() != folder) {
        makeFolders(folder.parent_path());
    }
    // Another process may have made the folder since the check above, so finding it there is no
    // failure.
    if (mkdir(folder.c_str(), 0700) != 0 && errno != EEXIST) {
        fail("make the folder", folder);
    }
}

/// As the XDG base directory specification has it.
fs::path userFolder() {
    const char* data = std::getenv("XDG_DATA_HOME");
    // A relative path is ignored, as if the variable weren't set.
    if (data && fs::path(data).is_absolute()) {
        return fs::path(data) / FOLDER_NAME;
    }
    const char* home = std::getenv("HOME");
    // Without a usable HOME the user database is asked, and /tmp is the last resort.
    if (!home || !*home) {
        const passwd* user = getpwuid(getuid());
        home = user ? user->pw_dir : "/tmp";
    }
    return fs::path(home) / ".local" / "share" / FOLDER_NAME;
}

// Rounds down, so 3,500,000 bytes are 3 megabytes. Sizes beyond the range of int are capped.
int toMegabytes(uintmax_t bytes) {
    return static_cast<int>(std::min<uintmax_t>(bytes >> 20, INT32_MAX));
}

}  // namespace

OpenFolder::~OpenFolder() {
    close(_descriptor);
}

// Compares the folders themselves and not their names: one that was renamed still matches, and one
// that was made anew under the old name doesn't.
bool OpenFolder::isSameAs(const OpenFolder& other) const {
    struct stat own{};
    struct stat others{};
    return fstat(_descriptor, &own) == 0 && fstat(other._descriptor, &others) == 0 && own.st_dev == others.st_dev &&
           own.st_ino == others.st_ino;
}

Files::Files(fs::path folder) : _folder(folder.empty() ? userFolder() : std::move(folder)) {}

fs::path Files::place(std::string_view name) const {
    const fs::path path = fs::path(name).lexically_normal();
    // Judged after normalising: "a/../b" is simply "b", but "a/../../b" becomes "../b" and is
    // refused. "a/.." becomes ".", the game's folder itself, which is refused too.
    const bool leaves = path.is_absolute() || path.empty() || path == "." || *path.begin() == "..";
    // System calls read a path only up to its first zero character, so such a name would reach
    // another file than the one checked here.
    if (leaves || name.find('\0') != std::string_view::npos) {
        throw std::invalid_argument(fmt::format("\"{}\" is no name for a file of the game", name));
    }
    return _folder / path;
}

bool Files::exists(std::string_view name) const {
    std::error_code failed;
    return fs::exists(place(name), failed);
}

bool Files::isFolder(std::string_view name) const {
    std::error_code failed;
    return fs::is_directory(place(name), failed);
}

size_t Files::size(std::string_view name) const {
    std::error_code failed;
    const uintmax_t size = fs::file_size(place(name), failed);
    // A missing file counts as empty.
    return failed ? 0 : size;
}

Bytes Files::read(std::string_view name) const {
    return readAll(place(name), zeroedBytes);
}

std::string Files::readText(std::string_view name) const {
    return readAll<std::string>(place(name), [](size_t size) { return std::string(size, 0); });
}

void Files::write(std::string_view name, std::span<const std::byte> content) const {
    const fs::path path = place(name);
    makeFolders(path.parent_path());
    // In the same folder as the target, because a rename can't cross file systems. For "save.json"
    // the pattern is ".save.json.XXXXXX", whose last six characters mkostemp replaces to get an
    // unused name.
    std::string aside = (path.parent_path() / ("." + path.filename().string() + ".XXXXXX")).string();
    const Descriptor file(mkostemp(aside.data(), O_CLOEXEC));
    if (file < 0) {
        fail("write", path);
    }
    // The order matters: the content must be on the disk before the new name points to it. A
    // failing step skips the later ones, so the old file stays untouched.
    if (!writeAll(file, content) || fsync(file) != 0 || ::rename(aside.c_str(), path.c_str()) != 0) {
        // Saved first, because unlink may change errno.
        const std::error_code why{errno, std::generic_category()};
        unlink(aside.c_str());
        fail("write", path, why);
    }
    syncFolder(path.parent_path());
}

void Files::append(std::string_view name, std::string_view text) const {
    const fs::path path = place(name);
    makeFolders(path.parent_path());
    // Writes straight to the file, unlike write(): if it fails, part of the text may already be
    // there.
    const Descriptor file(open(path.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, OWNER_ONLY));
    if (file < 0 || !writeAll(file, asBytes(text))) {
        fail("write", path);
    }
}

void Files::rename(std::string_view from, std::string_view to) const {
    const fs::path target = place(to);
    makeFolders(target.parent_path());
    // Replaces a file that already has the target name.
    if (::rename(place(from).c_str(), target.c_str()) != 0) {
        fail("rename to", target);
    }
    syncFolder(target.parent_path());
}

void Files::makeFolder(std::string_view name) const {
    makeFolders(place(name));
}

void Files::remove(std::string_view name) const {
    const fs::path path = place(name);
    std::error_code failed;
    // Takes a folder with all it contains. A name that doesn't exist is no failure.
    fs::remove_all(path, failed);
    if (failed) {
        fail("remove", path, failed);
    }
}

std::vector<std::string> Files::list(std::string_view folder) const {
    std::vector<std::string> names;
    std::error_code failed;
    // An empty name stands for the game's folder, which place() would refuse. A folder that can't
    // be opened gives an empty list.
    for (fs::directory_iterator entry(folder.empty() ? _folder : place(folder), failed), end; entry != end && !failed;
         entry.increment(failed)) {
        names.push_back(entry->path().filename().string());
    }
    // The system returns entries in no particular order, so sorting makes the result repeatable.
    std::ranges::sort(names);
    return names;
}

Ref<const OpenFolder> Files::openFolder(std::string_view folder) const {
    // O_PATH gives a descriptor that only identifies the folder, which is enough for isSameAs()
    // and needs no permission to read it.
    const int descriptor = open((folder.empty() ? _folder : place(folder)).c_str(), O_PATH | O_DIRECTORY | O_CLOEXEC);
    return descriptor >= 0 ? make<OpenFolder>(descriptor) : nullptr;
}

int Files::freeMegabytes() const {
    // fs::space throws for a path that doesn't exist, and before the first write the folder may be
    // missing.
    makeFolders(_folder);
    return toMegabytes(fs::space(_folder).available);
}

int Files::totalMegabytes() const {
    makeFolders(_folder);
    return toMegabytes(fs::space(_folder).capacity);
}

bool Files::isWithoutAccess(const std::exception& error) {
    // Also recognises errors thrown by std::filesystem, whose exception type derives from
    // std::system_error.
    const auto* failure = dynamic_cast<const std::system_error*>(&error);
    return failure && (failure->code() == std::errc::permission_denied || failure->code() == std::errc::io_error);
}

bool Files::isDiskFull(const std::exception& error) {
    const auto* failure = dynamic_cast<const std::system_error*>(&error);
    // A used-up quota counts as a full disk. It is compared by number because std::errc has no
    // name for it.
    return failure && (failure->code() == std::errc::no_space_on_device || failure->code().value() == EDQUOT);
}

}  // namespace game::engine
