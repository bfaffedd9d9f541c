#pragma once

#include "ui/images/IRewardsIconHelper.h"

namespace game::widgets {

/// The pictures of this game's rewards; they are drawn in rewards.symbols.svg.
class DovizudivRewardsIconHelper : public ui::IRewardsIconHelper {
public:
    std::string getIcon(std::string_view rewardName, bool allowNull = false) const override;
    std::string getCoinIcon(int index) const override;
    std::string getBoosterLargeIcon(std::string_view boosterName) const override;
    std::string getDaylyBonusIcon(std::string_view rewardName) const override;
};

}  // namespace game::widgets
