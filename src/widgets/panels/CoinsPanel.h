#pragma once

#include "widgets/panels/BalancePanel.h"

namespace game::widgets {

/// Shows the player's coins. A tap anywhere on it raises Event::TRIGGERED, on which its owner calls showCoinsShop();
/// only the reward layer's copy opens the shop by itself.
class CoinsPanel : public BalancePanel {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Opens the coin shop and reports the click.
    static void showCoinsShop();

    void triggered() override;
    /// Shows the player's coins plus this amount until the user is next updated; used while reward coins are flying.
    void updateCountManual(int deltaValue);

protected:
    void onUIInitialized() override;

private:
    void follow() override;
    void updateUserHandler(events::Event& /*event*/) { updateCountManual(0); }
};

}  // namespace game::widgets
