#pragma once

#include "dialogs/farm/main/MetagameMainBaseTile.h"
#include "farm/model/user/FarmEffectsManager.h"

namespace game::dialogs {

struct UsePerkData {
    const farm::FarmEffectDO* data;
    /// Null unless the player owns the perk.
    Ref<farm::FarmEffectInfo> info;
};

/// A perk that is ready, recharging, always at work, or not yet the player's.
class UsePerkTile : public MetagameMainBaseTile {
public:
    explicit UsePerkTile(UsePerkData perk) : MetagameMainBaseTile("SelectPerkItem", false), _perk(std::move(perk)) {}
    void dispose() override;

    void updateView() override;

private:
    void tickerTick(float milliseconds);

    UsePerkData _perk;
    Hold _ticking;
};

}  // namespace game::dialogs
