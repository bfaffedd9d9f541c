#pragma once

#include <optional>
#include <string>

#include "assets/LoadedBytes.h"
#include "assets/sources/RequestData.h"
#include "platform/engine/Task.h"
#include "platform/engine/Texture.h"
#include "platform/events/EventDispatcher.h"

namespace game::assets {

/// One file on its way from where its loader takes files from. It says "progress" on the way, and at the end "complete"
/// or "error", which has the reason as its data.
class ILoadingItem : public events::EventDispatcher {
public:
    explicit ILoadingItem(RequestData request) : _request(std::move(request)) {}

    /// Once it is finished, it asks again.
    void load();
    /// It says nothing more. A request that a server has already got is not taken back.
    void dispose() override;

    bool isLoading() const { return _state == State::Loading; }
    /// Finished, well or not.
    bool isLoaded() const { return _state == State::Finished; }
    float percentLoaded() const { return _percentLoaded; }

    /// What a decoder takes; null when it failed. Each call counts one more user of a picture.
    virtual Value content() const;
    /// Whether others may have the content later: pictures and sounds belong to those who got them.
    bool canServeAgain() const;

    /// Only of what came from a server.
    virtual Ref<LoadedBytes> rawContent() const { return nullptr; }
    virtual std::optional<std::string> getResponseHeader(std::string_view /*name*/) const { return {}; }

    const RequestData& requestData() const { return _request; }
    virtual Source source() const = 0;

    /// For its owner.
    std::string id;

protected:
    /// Gets the content. What it throws is the error.
    virtual engine::Task fetch() = 0;

    /// What the request wants the file to be made into.
    NetworkLoadingType guessType() const;
    /// Makes the content of a file's bytes.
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
