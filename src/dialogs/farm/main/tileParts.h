// What the tiles of tasks and of upgrades share.
#pragma once

#include "dialogs/farm/common/BoostButtons.h"
#include "player/rewards/RewardData.h"
#include "ui/elements/UIProgressBar.h"

namespace game::dialogs {

/// A cost, shown in the text "tfCount". The element is hidden while the cost is 0.
template <class Element>
class Requirement : public Element {
public:
    void reset() { this->setVisible(false); }
    void setCount(int value) {
        this->setTfText("tfCount", std::to_string(value));
        this->setVisible(value != 0);
    }
};
using RequirementCoinsTile = Requirement<ui::UIElement>;
using RequirementStarsButton = Requirement<ui::UIButton>;

/// Shows the farm money and the stars that the reward's action "create" takes. What it doesn't take stays as it is.
void showCreateCosts(const player::RewardData& reward, RequirementCoinsTile& money, RequirementStarsButton& stars);

/// The time that a job has left, as a bar with a countdown. Its template is the component `jobTimer`.
class JobTimer : public ui::UIProgressBar {
public:
    /// A job without a length counts as done.
    void show(int secondsLeft, int stageLength, bool animate);

private:
    void onUIInitialized() override { setBarName("StorageProgressBar"); }
};

}  // namespace game::dialogs
