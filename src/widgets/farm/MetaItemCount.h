// The ItemCounts of the farm's reward dialogs.
#pragma once

#include <string>

#include "widgets/farm/MetagameIconConinater.h"
#include "widgets/rewards/ItemCount.h"

namespace game::widgets {

/// Shows anything that the farm knows, with its amount.
class MetaItemCount : public ItemCountRewardShop {
public:
    void construct() override;

protected:
    virtual float getIconContainerSize() const { return 100; }
    void initIcon(const std::string& iconName) override;

    Ref<MetagameIconConinater> _icon;
};

/// A MetaItemCount on a large tile.
class MetaBlockResReward : public MetaItemCount {
protected:
    const char* getTemplateName() const override { return "BlockResReward"; }
    float getIconContainerSize() const override { return 150; }
    void initIcon(const std::string& iconName) override;
};

/// A large tile with a question mark, for a reward of which only the kind and the rarity are known.
class MetaBlockItemReward : public ItemCount {
public:
    /// The type is "clothes" or "collection_item", and the rarity "common", "rare" or "epic". Other texts count as
    /// a collection item and as common.
    MetaBlockItemReward(std::string_view type, std::string_view rarity);
    void construct() override;

protected:
    const char* getTemplateName() const override { return _templateName.c_str(); }
    void initIcon(const std::string& /*iconName*/) override {}

private:
    std::string _templateName;
};

}  // namespace game::widgets
