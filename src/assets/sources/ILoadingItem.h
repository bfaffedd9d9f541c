#pragma once

#include <optional>
#include <string>

#include "assets/LoadedBytes.h"
#include "assets/sources/RequestData.h"
#include "platform/engine/Task.h"
#include "platform/engine/Texture.h"
#include "platform/events/EventDispatcher.h"

namespace game::assets {

/// One file being loaded from its loader's source. It dispatches "progress" while loading, and finally "complete" or
/// "error", whose data is the reason.
class ILoadingItem : public events::EventDispatcher {
public:
    explicit ILoadingItem(RequestData request) : _request(std::move(request)) {}

    /// Starts loading; on a finished item, requests the file again.
    void load();
    /// Stops all further events. A request that the server has already received is not undone.
    void dispose() override;

    bool isLoading() const { return _state == State::Loading; }
    /// Whether loading has finished, successfully or not.
    bool isLoaded() const { return _state == State::Finished; }
    float percentLoaded() const { return _percentLoaded; }

    /// The content to pass to a decoder; null if loading failed. For a picture, each call adds one to its use count.
    virtual Value content() const;
    /// Whether the content can be handed out again: pictures and sounds belong to their first receivers.
    bool canServeAgain() const;

    /// The undecoded bytes; only for files from a server.
    virtual Ref<LoadedBytes> rawContent() const { return nullptr; }
    virtual std::optional<std::string> getResponseHeader(std::string_view /*name*/) const { return {}; }

    const RequestData& requestData() const { return _request; }
    virtual Source source() const = 0;

    /// Set and used by the item's owner.
    std::string id;

protected:
    /// Fetches the content. An exception becomes the item's error.
    virtual engine::Task fetch() = 0;

    /// The type that the request wants the file decoded to.
    NetworkLoadingType guessType() const;
    /// Decodes the file's bytes into the content.
    engine::Task decode(Ref<LoadedBytes> file);

    void setContent(Value content) { _content = std::move(content); }
    void setPicture(Ref<engine::Texture> main, Ref<engine::Texture> alpha = nullptr);
    void setProgress(float percentLoaded);

private:
    enum class State { Idle, Loading, Finished };

    engine::Task run();

    RequestData _request;
    State _state = State::Idle;
    uint64_t _task = 0;
    float _percentLoaded = 0;
    Value _content;
    Ref<engine::Texture> _picture;
    Ref<engine::Texture> _alphaPicture;
};

}  // namespace game::assets
