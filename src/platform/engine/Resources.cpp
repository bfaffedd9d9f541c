#include "platform/engine/Resources.h"

#include <algorithm>

#include "platform/base/Log.h"
#include "platform/engine/Mixer.h"
#include "platform/engine/Picture.h"

namespace game::engine {

namespace {

namespace fs = std::filesystem;

enum class Kind { Text, Texture, Sound };

constexpr std::string_view PICTURE_EXTENSIONS[] = {".jpg", ".png"};
constexpr std::string_view SOUND_EXTENSIONS[] = {".mp3", ".ogg"};

bool isText(const fs::path& file) {
    return !std::ranges::count(PICTURE_EXTENSIONS, file.extension()) &&
           !std::ranges::count(SOUND_EXTENSIONS, file.extension());
}

/// The name of the file that a path without extension stands for; empty if the folder has none. Only texts, which can
/// have any other extension, need a list of their folder: that takes longer than decoding a small picture.
std::string findFile(const Files& files, const fs::path& path, Kind kind) {
    if (kind == Kind::Text) {
        for (const fs::path name : files.list(path.parent_path().string())) {
            if (name.stem() == path.filename() && isText(name)) {
                return path.parent_path() / name;
            }
        }
        return {};
    }
    for (const std::string_view extension : kind == Kind::Texture ? PICTURE_EXTENSIONS : SOUND_EXTENSIONS) {
        const std::string name = path.string() + std::string(extension);
        if (files.exists(name)) {
            return name;
        }
    }
    return {};
}

std::vector<Files> foldersFor(const fs::path& folder) {
    if (!folder.empty()) {
        return {Files(folder)};
    }
    std::error_code failed;
    const fs::path program = fs::read_symlink("/proc/self/exe", failed).parent_path();
    return {Files(program / "content"), Files(program / "libraries")};
}

/// The content of a file, or the reason why it can't be used. It may be made on any thread.
template <class T>
struct Read {
    std::optional<T> content;
    std::string fault;

    /// Moves the content out, because pictures are large.
    std::optional<T> orReport() && {
        if (!fault.empty()) {
            log::warning("{}", fault);
        }
        return std::move(content);
    }
};

/// Finds the file of this kind in the first folder that has one, and converts its bytes.
template <class T, class Convert>
Read<T> read(const std::vector<Files>& folders, const fs::path& path, Kind kind, Convert convert) {
    try {
        for (const Files& files : folders) {
            if (const std::string name = findFile(files, path, kind); !name.empty()) {
                return {convert(files.read(name)), {}};
            }
        }
    } catch (const std::exception& error) {
        return {{}, fmt::format("no use of the resource {}: {}", path.string(), error.what())};
    }
    return {};
}

}  // namespace

Resources::Resources(fs::path folder, Threads threads)
    : _folders(foldersFor(folder)), _launch(threads == Threads::Many ? std::launch::async : std::launch::deferred) {
    if (!fs::is_directory(this->folder())) {
        log::error("the game's content is missing: there is no folder {}", this->folder().string());
    }
}

std::optional<std::string> Resources::text(std::string_view path) const {
    const std::optional<Bytes> found = bytes(path);
    return found ? std::optional(std::string(asText(*found))) : std::nullopt;
}

Later<std::optional<Bytes>> Resources::bytesBy(std::launch how, std::string_view path) const {
    return {how, [folders = _folders, path = fs::path(path)] {
                auto file = read<Bytes>(folders, path, Kind::Text, [](Bytes bytes) { return bytes; });
                return [file = std::move(file)]() mutable { return std::move(file).orReport(); };
            }};
}

Later<Ref<AudioClip>> Resources::soundBy(std::launch how, std::string_view path) const {
    Mixer::shared();  // decoding needs the device, which only the main thread may open
    return {how, [folders = _folders, path = fs::path(path)] {
                auto file = read<Ref<AudioClip>>(folders, path, Kind::Sound, AudioClip::decode);
                return [file = std::move(file)]() mutable { return std::move(file).orReport().value_or(nullptr); };
            }};
}

Later<Ref<Texture>> Resources::textureBy(std::launch how, std::string_view path) {
    if (const Ref<Texture> known = knownTexture(path)) {
        return {std::launch::deferred, [known] { return [known] { return known; }; }};
    }
    return {how, [this, folders = _folders, path = std::string(path), readPicture = _readPicture] {
                auto file = read<Picture>(folders, path, Kind::Texture, readPicture);
                return [this, path, file = std::move(file)]() mutable {
                    return toTexture(path, std::move(file).orReport());
                };
            }};
}

Later<Ref<Texture>> Resources::textureLater(Bytes file) const {
    return {_launch, [file = std::move(file), readPicture = _readPicture] {
                Read<Picture> read;
                try {
                    read.content = readPicture(file);
                } catch (const std::exception& error) {
                    read.fault = error.what();
                }
                return [read = std::move(read)]() mutable {
                    const std::optional<Picture> picture = std::move(read).orReport();
                    return picture ? picture->toTexture() : nullptr;
                };
            }};
}

Ref<Texture> Resources::knownTexture(std::string_view path) const {
    const auto known = _textures.find(path);
    const Ref<Texture> texture = known == _textures.end() ? nullptr : known->second.lock();
    return texture && texture->handle() != 0 ? texture : nullptr;
}

Ref<Texture> Resources::toTexture(const std::string& path, const std::optional<Picture>& picture) {
    const Ref<Texture> known = knownTexture(path);  // the file may have been requested twice at first
    if (known || !picture) {
        return known;
    }
    const Ref<Texture> texture = picture->toTexture();
    texture->setName(path);
    _textures[path] = texture;
    return texture;
}

}  // namespace game::engine
