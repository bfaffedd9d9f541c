#pragma once

#include <optional>
#include <string>

#include "match3/board/StartBoosterData.h"
#include "player/rewards/Reward.h"
#include "ui/elements/UIButton.h"

namespace game::widgets {

/// The button of one start booster: its icon with the stock, a tick, or a plus where the player has none. Its layout is
/// the component `startBoosterTile`.
class StartBoosterTile : public ui::UIButton {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// `levelData` is null where the level doesn't offer the booster; the tile is then disabled.
    void updateData(std::string_view boosterName, bool wasSelected, const match3::StartBoosterData* levelData);
    /// Shows a reward for inviting friends instead of a booster.
    void updateAsInviteReward(const player::Reward& reward);
    /// Toggles the selection.
    void selectedChange();
    /// Shows the current stock.
    void updateView();

    const std::string& booster() const { return _booster; }
    /// Whether the level offers the booster and the player has unlocked it.
    bool isEnabled() const { return _isOffered; }
    bool selected() const { return _selected; }
    int getCount() const;
    DisplayObject* icon() const { return _containerImage; }

protected:
    void refreshState() override;

private:
    std::string getCountString() const;

    DisplayObjectContainer* _containerImage = nullptr;
    DisplayObject* _boosterSelectedBg = nullptr;
    DisplayObject* _boosterCountBg = nullptr;
    DisplayObject* _boosterAddBg = nullptr;
    display::TextField* _tfCount = nullptr;
    display::TextField* _tfLevel = nullptr;

    std::string _booster;
    std::optional<player::Reward> _reward;
    bool _isOffered = false;
    bool _selected = false;
};

}  // namespace game::widgets
