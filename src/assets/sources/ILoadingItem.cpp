/*
 * Holds the course of loading that all sources share. load() starts run() as a task, run() waits
 * for the derived class's fetch(), and a COMPLETE or ERROR event ends it. On the way, fetch()
 * stores its result as a plain value or as a picture with an optional alpha, either directly or by
 * giving the file's bytes to decode().
 */
#include "assets/sources/ILoadingItem.h"

#include <algorithm>
#include <stdexcept>

#include "assets/LoadedBytes.h"
#include "display/textures/NativeTextureWrapper.h"
#include "platform/base/Log.h"
#include "platform/base/Utf8.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Resources.h"
#include "platform/engine/Tasks.h"
#include "platform/util/Cc.h"
#include "services/sound/SoundExt.h"

namespace game::assets {

namespace {

std::string_view sourceName(const ILoadingItem& item) {
    // Indexed by the number behind Source, so the order of names must match the order of its
    // values.
    constexpr std::string_view NAMES[] = {"LOCAL", "EMBED", "NETWORK"};
    return NAMES[static_cast<size_t>(item.source())];
}

/// The item's place for log messages. Only downloads have a URL.
const std::string& placeOf(const ILoadingItem& item) {
    return item.source() == Source::Network ? item.requestData().url : item.requestData().localUrl;
}

std::string_view extensionOf(std::string_view url) {
    // The query goes first because it may contain dots: "a/pic.png?v=1.2" must give "png", not
    // "2". Without any dot, npos + 1 wraps to 0 and the whole path is returned.
    const std::string_view path = url.substr(0, url.find('?'));
    return path.substr(path.rfind('.') + 1);
}

}  // namespace

void ILoadingItem::load() {
    if (isLoading()) {
        log::warning("[{}] : You are trying to load {} several times", sourceName(*this), placeOf(*this));
        return;
    }
    Cc::log(fmt::format("[{}] :{}", sourceName(*this), placeOf(*this)));
    // Set before the task starts, because run() gives these fields their final values.
    _state = State::Loading;
    _percentLoaded = 0;
    _task = engine::Engine::current().tasks().start(this, run());
}

engine::Task ILoadingItem::run() {
    std::string error;
    try {
        co_await fetch();
    } catch (const std::exception& failure) {
        // Copied because the exception is gone after the catch block, where the event is sent.
        error = failure.what();
        log::warning("[{}] :{}: {}", sourceName(*this), placeOf(*this), error);
    }
    // The state changes before the event, so a listener sees a finished item and can call load()
    // again, which a loading item would ignore.
    _state = State::Finished;
    _percentLoaded = 1;
    dispatchEvent(error.empty() ? events::Event(events::Event::COMPLETE)
                                : events::Event(events::Event::ERROR, false, false, error));
}

void ILoadingItem::dispose() {
    // An item can be disposed of when the engine, and its tasks with it, is already gone.
    if (engine::Engine::exists()) {
        engine::Engine::current().tasks().stop(_task);
    }
}

void ILoadingItem::setProgress(float percentLoaded) {
    _percentLoaded = percentLoaded;
    dispatchEvent(events::Event(events::Event::PROGRESS));
}

void ILoadingItem::setPicture(Ref<engine::Texture> main, Ref<engine::Texture> alpha) {
    // Decoding a damaged picture yields null; throwing here turns that into the item's error.
    if (!main) {
        throw std::runtime_error("this is no picture");
    }
    _picture = std::move(main);
    _alphaPicture = std::move(alpha);
}

Value ILoadingItem::content() const {
    return _picture ? Value(display::NativeTextureWrapper::getTextureWrapper(_picture, _alphaPicture))
                    : Value(_content);
}

bool ILoadingItem::canServeAgain() const {
    return _content.isString() || _content.asObject<LoadedBytes>();
}

NetworkLoadingType ILoadingItem::guessType() const {
    // A type given in the request overrides the extension.
    if (_request.libData && _request.libData->type) {
        return *_request.libData->type;
    }
    // A library's own path tells it even if the server's address has a query.
    const std::string& path = _request.localUrl.empty() ? _request.url : _request.localUrl;
    const std::string extension = utf8::lowerCase(extensionOf(path));
    if (extension == "jpg" || extension == "png") {
        return NetworkLoadingType::Image;
    }
    if (extension == "ogg" || extension == "mp3") {
        return NetworkLoadingType::Sound;
    }
    // Anything unrecognised, such as "json" or a path without an extension, is loaded as text.
    return extension == "zip" || extension == "swf" ? NetworkLoadingType::Binary : NetworkLoadingType::Text;
}

// The file is taken by value, so the coroutine keeps the bytes alive while it waits for a picture.
// The other types are decoded without waiting.
engine::Task ILoadingItem::decode(Ref<LoadedBytes> file) {
    switch (guessType()) {
        case NetworkLoadingType::Text:
            setContent(textOf(file->value));
            break;
        case NetworkLoadingType::Binary:
            setContent(file);
            break;
        case NetworkLoadingType::Sound:
            setContent(make<services::SoundExt>(engine::AudioClip::decode(file->value)));
            break;
        case NetworkLoadingType::Image: {
            auto picture = engine::Engine::current().resources().textureLater(file->value);
            co_await engine::ready(picture);
            setPicture(picture.take());
            break;
        }
    }
}

}  // namespace game::assets
