#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "board_view/panels/IGameFieldUI.h"
#include "ui/elements/UIElementFreezable.h"
#include "widgets/boosters/BoosterButton.h"
#include "widgets/boosters/DovizudivBoosterSpecial.h"

namespace game::screens {

/// The HUD's booster buttons. A tap dispatches a BoosterEvent, on which the booster controller takes the booster or
/// opens its shop. While the panels are frozen the counts stay as they are.
class BoostersPanel : public ui::UIElementFreezable, public board_view::IBoostersPanel {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void enableButtons() override;
    void disableButtons() override;
    /// The selected booster glows, and the others shrink.
    void setBoosterSelected(std::string_view boosterName, bool selected) override;
    /// Locks these boosters, and unlocks all others.
    void setLockedBoosters(const std::vector<std::string_view>& lockedBoosters);
    /// Wiggles one of the unlocked boosters that the player has.
    void animateBooster();

    // For the tutorial.

    /// Shows another count than the player's stock, until the stock changes.
    void setText(std::string_view boosterName, int count);
    /// Null for a booster without a button.
    widgets::BoosterButton* getBoosterButton(std::string_view boosterName) const;
    void tutorialLockButtons(bool value);
    void tutorialUnlockButton(std::string_view boosterName);

protected:
    void onUIInitialized() override;
    void onTemplateChanged() override;
    void onLangChanged() override;
    void onFreezed() override { _hearingUser.release(); }
    void onUnfreezed() override;
    void onDesrtoying() override { _hearingUser.release(); }

private:
    struct BoosterData {
        std::string_view name;
        widgets::BoosterButton* button;
        /// Whether the game offers this booster at all.
        bool exists;
        bool tutorilLocked = false;
    };

    void followStock();
    void updateBoosters();
    void onUserUpdated(events::Event& /*event*/) { updateBoosters(); }
    void onClickBoosterButton(display::Event& event);

    widgets::BoosterButton* _fireButton = nullptr;
    widgets::BoosterButton* _swordButton = nullptr;
    widgets::BoosterButton* _ghostButton = nullptr;
    widgets::BoosterButton* _candyButton = nullptr;
    widgets::DovizudivBoosterSpecial* _specialButton = nullptr;

    std::vector<BoosterData> _boosters;
    /// Empty while no booster is selected.
    std::string _selectedName;
    bool _areButtonsEnabled = false;
    Hold _hearingUser;
};

}  // namespace game::screens
