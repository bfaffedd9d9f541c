#pragma once

#include "assets/decoders/ResourceDecoderBase.h"

namespace game::assets {

/// Passes archives, with their names, to a reader elsewhere in the game, which must dispose them.
class ArchiveDecoder : public ResourceDecoderBase {
public:
    using Reader = Delegate<void(const Ref<IAssetWrapper>& archive, const std::string& libId)>;

    explicit ArchiveDecoder(Reader reader) : _reader(std::move(reader)) {}

    void decode(const Value& item, const std::string& libId) override { _reader(getAssetWrapper(item), libId); }

private:
    Reader _reader;
};

}  // namespace game::assets
