#pragma once

#include "assets/decoders/ResourceDecoderBase.h"

namespace game::assets {

/// For archives that some other part of the game reads: it is given each with its name, and disposes it.
class ArchiveDecoder : public ResourceDecoderBase {
public:
    using Reader = Delegate<void(const Ref<IAssetWrapper>& archive, const std::string& libId)>;

    explicit ArchiveDecoder(Reader reader) : _reader(std::move(reader)) {}

    void decode(const Value& item, const std::string& libId) override { _reader(getAssetWrapper(item), libId); }

private:
    Reader _reader;
};

}  // namespace game::assets
