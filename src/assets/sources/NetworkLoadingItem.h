#pragma once

#include "assets/sources/ILoadingItem.h"

namespace game::assets {

/// Loads a file from a server. Uses POST if the request has data.
class NetworkLoadingItem : public ILoadingItem {
public:
    static constexpr double REQUEST_TIMEOUT = 20;  ///< seconds without any progress
    /// The time limit of what the game can do without: a server that trickles must not hold up the start.
    static constexpr double REPLY_TIMEOUT = 60;

    using ILoadingItem::ILoadingItem;

    Source source() const override { return Source::Network; }

    Ref<LoadedBytes> rawContent() const override { return _rawContent; }
    std::optional<std::string> getResponseHeader(std::string_view name) const override { return _reply.header(name); }

private:
    engine::Task fetch() override;
    engine::Task receive();
    void unpackReply();

    engine::WebReply _reply;  // its body goes to the raw content
    Ref<LoadedBytes> _rawContent;
};

}  // namespace game::assets
