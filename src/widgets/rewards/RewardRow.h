#pragma once

#include <limits>
#include <vector>

#include "widgets/rewards/ItemCount.h"
#include "widgets/rewards/RewardAnimationData.h"

namespace game::widgets {

struct RewardRowLayout {
    /// The distance between the origins of neighbours; 0 for a widget's width and a gap of 10.
    float step = 0;
    /// After so many widgets a new line begins; 0 for one line.
    size_t columns = 0;
    /// The distance between lines; 0 for that between neighbours.
    float lineStep = 0;
    /// A row that is larger than this is scaled down.
    float maxWidth = std::numeric_limits<float>::max();
    float maxHeight = std::numeric_limits<float>::max();
    /// A smaller row grows up to this scale.
    float maxScale = 1;
};

/// The widgets of some rewards, side by side and centred on the origin of their container.
///
///     _rewards.show<ItemCountWithBack>(*_containerSaleItems, rewards);
///     RewardEffectsLayer::getInstance().showRewards(_rewards.flights());
class RewardRow {
public:
    /// Replaces what the row has shown before.
    template <std::derived_from<ItemCount> Item>
    void show(display::DisplayObjectContainer& container, const player::Rewards& rewards, RewardRowLayout layout = {}) {
        clear();
        for (const player::Reward& reward : rewards) {
            _items.emplace_back(make<Item>())->setContent(reward.count, reward.name);
        }
        layOut(container, layout);
    }

    const std::vector<Ref<ItemCount>>& items() const { return _items; }
    /// One for each reward, starting at its widget.
    std::vector<RewardAnimationData> flights() const;

private:
    void clear();
    void layOut(display::DisplayObjectContainer& container, RewardRowLayout layout) const;

    std::vector<Ref<ItemCount>> _items;
};

}  // namespace game::widgets
