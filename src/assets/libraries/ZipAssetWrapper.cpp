/*
 * Reads a library out of a ZIP archive. Texts, bytes and sounds are unpacked within the call, but
 * pictures pass through a queue: getBitmapData appends a request, unpackPictures starts decoding
 * those at the front, and the task handPicturesOver delivers them. It looks at the front picture
 * only, so the order of requests is kept whichever is decoded first. After dispose(), hasFile
 * returns false and the reading methods throw.
 */
#include "assets/libraries/ZipAssetWrapper.h"

#include <algorithm>
#include <stdexcept>

#include "platform/engine/Engine.h"
#include "platform/engine/Resources.h"
#include "platform/engine/Tasks.h"
#include "platform/util/tryTo.h"

namespace game::assets {

ZipAssetWrapper::ZipAssetWrapper(const Ref<LoadedBytes>& archive) : _zip(bytesOf(archive)) {
    // Tests all checksums now: pictures are read later, when the loader has saved this copy and can't choose another
    // one.
    _zip->verify();
}

void ZipAssetWrapper::dispose() {
    // This also ends a waiting handPicturesOver, which finds the queue empty when it resumes.
    _pictures.clear();
    _zip.reset();
}

const engine::ZipReader& ZipAssetWrapper::zip() const {
    if (!_zip) {
        throw std::runtime_error("this library is closed");
    }
    return *_zip;
}

bool ZipAssetWrapper::hasFile(std::string_view path) const {
    return _zip && _zip->has(path);
}

std::string ZipAssetWrapper::getText(std::string_view path) const {
    return textOf(zip().read(path));
}

std::vector<std::string> ZipAssetWrapper::getFileList() const {
    return zip().names();
}

Bytes ZipAssetWrapper::getBytes(std::string_view path) const {
    return zip().read(path);
}

Ref<services::SoundExt> ZipAssetWrapper::getSound(std::string_view path) const {
    return make<services::SoundExt>(engine::AudioClip::decode(zip().read(path)));
}

void ZipAssetWrapper::getBitmapData(std::string_view path, const PictureCallback& callback) {
    // Called only for its check, so that a closed library throws before anything is queued.
    zip();
    _pictures.push_back({std::string(path), callback, {}});
    engine::Tasks& tasks = engine::Engine::current().tasks();
    // One task serves the whole queue. It ends when the queue is empty, so a later request has to
    // start a new one.
    if (!tasks.isRunning(_handingOver)) {
        _handingOver = tasks.start(this, handPicturesOver());
    }
    unpackPictures();
}

/// A few at a time: unpacked pictures are large.
void ZipAssetWrapper::unpackPictures() {
    constexpr size_t AT_ONCE = 4;
    for (size_t i = 0; i < std::min(_pictures.size(), AT_ONCE); ++i) {
        Picture& picture = _pictures[i];
        if (!picture.texture) {
            Bytes file;
            // If this fails, the bytes stay empty, but the request still gets a texture to wait
            // for: handPicturesOver uses that field without checking that it is set.
            tryTo("read a picture", [&] { file = zip().read(picture.path); });
            picture.texture = engine::Engine::current().resources().textureLater(std::move(file));
        }
    }
}

engine::Task ZipAssetWrapper::handPicturesOver() {
    while (!_pictures.empty()) {
        if (!_pictures.front().texture->isReady()) {
            co_await engine::nextFrame();
            continue;
        }
        // Taken out of the queue before the callback runs, as the callback may request more
        // pictures or dispose of the library.
        Picture picture = std::move(_pictures.front());
        _pictures.pop_front();
        // The queue has moved up by one, so with six requests the fifth starts decoding once the
        // first is taken out.
        unpackPictures();
        const Ref<engine::Texture> texture = picture.texture->take();
        if (!texture) {
            Cc::warn(fmt::format("Failed to load {} bitmap into texture", picture.path));
        }
        picture.callback(display::NativeTextureWrapper::getTextureWrapper(texture));
    }
}

}  // namespace game::assets
