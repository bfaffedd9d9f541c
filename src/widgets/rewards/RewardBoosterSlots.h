#pragma once

#include <map>
#include <span>
#include <string>

#include "ui/elements/UIElement.h"
#include "widgets/rewards/RewardAnimationData.h"

namespace game::widgets {

class RewardBoosterButton;

/// The four places of the reward layer at which flying boosters land, each on a button with the player's stock.
class RewardBoosterSlots : public ui::UIElement {
public:
    /// Puts a button, still transparent, in place for each booster among the rewards. It shows the stock, without the
    /// reward if `subtractsFlying`, and once that has landed with it if `addsLanded`.
    void placeButtons(std::span<const RewardAnimationData> rewards, bool subtractsFlying, bool addsLanded);
    void removeButtons();

    /// Null for what has no button in this show.
    DisplayObject* getButton(std::string_view booster) const;
    /// The booster has landed.
    void updateBooster(std::string_view booster) const;

private:
    std::map<std::string, Ref<RewardBoosterButton>, std::less<>> _buttons;
};

}  // namespace game::widgets
