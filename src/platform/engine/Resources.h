// Read-only access to the content packaged with the game.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "platform/engine/AudioClip.h"
#include "platform/engine/Files.h"
#include "platform/engine/Later.h"
#include "platform/engine/Picture.h"
#include "platform/engine/Texture.h"

namespace game::engine {

/// Files are found by path without extension and by kind: "preloader/preloaderFont" can be a texture and a text. Where
/// there is none, or a damaged one, which is reported, the result is empty or null.
///
/// Nothing is cached: dropping the last reference to a texture or a sound frees its memory.
class Resources {
public:
    enum class Threads { Many, One };
    /// Turns the bytes of a picture file into a picture, on any thread.
    using PictureReader = Picture (*)(std::span<const std::byte> file);

    /// An empty `folder` selects the folders beside the program: "content", with the sources, and "libraries", which
    /// the build packs from it. With one thread, deferred loads run when their result is taken, which makes tests
    /// deterministic.
    explicit Resources(std::filesystem::path folder = {}, Threads threads = Threads::Many);

    /// Replaces Picture::decode, for tests whose pictures nobody sees.
    void setPictureReader(PictureReader reader) { _readPicture = reader; }

    const std::filesystem::path& folder() const { return _folders.front().folder(); }

    std::optional<std::string> text(std::string_view path) const;
    std::optional<Bytes> bytes(std::string_view path) const { return bytesBy(std::launch::deferred, path).take(); }
    /// All callers share one texture as long as any of them holds it. Its name is the path.
    Ref<Texture> texture(std::string_view path) { return textureBy(std::launch::deferred, path).take(); }
    Ref<AudioClip> sound(std::string_view path) const { return soundBy(std::launch::deferred, path).take(); }

    Later<std::optional<Bytes>> bytesLater(std::string_view path) const { return bytesBy(_launch, path); }
    Later<Ref<Texture>> textureLater(std::string_view path) { return textureBy(_launch, path); }
    Later<Ref<AudioClip>> soundLater(std::string_view path) const { return soundBy(_launch, path); }

    /// The same for a picture file that is already in memory.
    Later<Ref<Texture>> textureLater(Bytes file) const;

private:
    Later<std::optional<Bytes>> bytesBy(std::launch how, std::string_view path) const;
    Later<Ref<Texture>> textureBy(std::launch how, std::string_view path);
    Later<Ref<AudioClip>> soundBy(std::launch how, std::string_view path) const;
    Ref<Texture> knownTexture(std::string_view path) const;
    Ref<Texture> toTexture(const std::string& path, const std::optional<Picture>& picture);

    std::vector<Files> _folders;
    std::launch _launch;
    PictureReader _readPicture = Picture::decode;
    std::map<std::string, Weak<Texture>, std::less<>> _textures;
};

}  // namespace game::engine
