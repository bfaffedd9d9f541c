#pragma once

#include "assets/sources/ILoadingItem.h"

namespace game::assets {

/// Loads a file that was downloaded earlier.
class LocalLoadingItem : public ILoadingItem {
public:
    using ILoadingItem::ILoadingItem;

    Source source() const override { return Source::Local; }

private:
    engine::Task fetch() override;
};

}  // namespace game::assets
