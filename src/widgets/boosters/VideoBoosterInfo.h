#pragma once

#include <string>
#include <vector>

#include "match3/levels/StartBoosterDataSource.h"
#include "player/billing/BillingItem.h"

namespace game::widgets {

/// Decides whether a level offers a start booster for watching a video, and draws the booster. Only boosters that the
/// player unlocked more than three levels ago take part.
class VideoBoosterInfo {
public:
    explicit VideoBoosterInfo(const match3::StartBoosterDataSource& levelBoosters);

    bool videoAvailable() const;
    /// The boosters that the video could grant.
    const std::vector<std::string>& availableList() const { return _availableList; }
    /// The booster that it does grant; empty without an offer.
    const std::string& currentType() const { return _currentType; }
    /// The name of that booster in the catalogue and among the selected start boosters.
    std::string videoName() const { return _currentType + "_video"; }
    const Ref<player::BillingItem>& billingItem() const { return _billingItem; }

private:
    std::vector<std::string> _availableList;
    std::string _currentType;
    Ref<player::BillingItem> _billingItem;
};

}  // namespace game::widgets
