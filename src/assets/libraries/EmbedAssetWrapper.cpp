/*
 * Serves the files of a library whose parts are separate engine resources. Each read joins the
 * library's common prefix with the rest listed under the file's name, and then asks the engine's
 * resources for that path. Nothing is put off: even getBitmapData calls its callback before it
 * returns. Missing bytes, texts and sounds end in an exception.
 */
#include "assets/libraries/EmbedAssetWrapper.h"

#include <fmt/format.h>

#include <stdexcept>

#include "assets/LoadedBytes.h"
#include "platform/base/Log.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Resources.h"

namespace game::assets {

namespace {

engine::Resources& resources() {
    return engine::Engine::current().resources();
}

}  // namespace

EmbedAssetWrapper::EmbedAssetWrapper(const Value& library)
    : _resourcePath(library["resource_path"].asString()), _files(library["files"]) {}

void EmbedAssetWrapper::dispose() {
    _resourcePath.clear();
    _files = {};
}

std::string EmbedAssetWrapper::getResourcePath(std::string_view path) const {
    if (!hasFile(path)) {
        log::error("{} doesn't exists !!!", _resourcePath);
    }
    // With the prefix "sound/common/" and the entry "click.mp3": "click", the path is
    // "sound/common/click".
    return _resourcePath + _files[path].asString();
}

std::string EmbedAssetWrapper::getText(std::string_view path) const {
    return textOf(getBytes(path));
}

std::vector<std::string> EmbedAssetWrapper::getFileList() const {
    std::vector<std::string> names;
    for (const auto& [name, rest] : _files.entries()) {
        // These are the names that hasFile accepts, not resource paths.
        names.push_back(name);
    }
    return names;
}

Bytes EmbedAssetWrapper::getBytes(std::string_view path) const {
    const std::string place = getResourcePath(path);
    std::optional<Bytes> bytes = resources().bytes(place);
    if (!bytes) {
        throw std::runtime_error(fmt::format("{} doesn't exists !!!", place));
    }
    // The explicit move is needed: the bytes are inside the optional, so a plain return would copy
    // them.
    return std::move(*bytes);
}

void EmbedAssetWrapper::getBitmapData(std::string_view path, const PictureCallback& callback) {
    const std::string place = getResourcePath(path);
    // The second texture, under the same path with "_a" added, is the picture's alpha.
    callback(display::NativeTextureWrapper::getTextureWrapper(resources().texture(place),
                                                              resources().texture(place + "_a")));
}

Ref<services::SoundExt> EmbedAssetWrapper::getSound(std::string_view path) const {
    const std::string place = getResourcePath(path);
    const Ref<engine::AudioClip> clip = resources().sound(place);
    if (!clip) {
        throw std::runtime_error(fmt::format("{} doesn't exists !!!", place));
    }
    return make<services::SoundExt>(clip);
}

}  // namespace game::assets
