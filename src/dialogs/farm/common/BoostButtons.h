#pragma once

#include "farm/field/overlays/BoostInfo.h"
#include "ui/elements/UIButton.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::dialogs {

/// The three speed-up buttons of a timed job, of which one is shown. Its template is the component `boostButtons`. A
/// click on any of them reaches this element as a bubbling Event::TRIGGERED.
class BoostButtons : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Shows the booster if the player has one, else the video if one may be offered, else the coins.
    void updateBoost(farm::BoostItems items, int secondsLeft);
    ui::UIButton* shownButton() const { return booster->visible() ? booster : video->visible() ? video : buy; }
    void setPrice(int coins) { _tfPrice->setText(std::to_string(coins)); }

    ui::UIButton* buy = nullptr;
    ui::UIButton* booster = nullptr;
    ui::UIButton* video = nullptr;

private:
    void onUIInitialized() override;

    display::TextField* _tfPrice = nullptr;
    display::TextField* _tfBoosterCount = nullptr;
    widgets::MetagameIconConinater* _boosterImage = nullptr;
};

}  // namespace game::dialogs
