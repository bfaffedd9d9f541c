#pragma once

#include "assets/sources/ILoadingItem.h"

namespace game::assets {

/// Loads a file that is packaged with the game.
class EmbedLoadingItem : public ILoadingItem {
public:
    using ILoadingItem::ILoadingItem;

    Source source() const override { return Source::Embed; }

private:
    engine::Task fetch() override;
    engine::Task fetchFile();
};

}  // namespace game::assets
