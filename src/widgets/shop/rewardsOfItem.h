#pragma once

#include "player/billing/BillingItem.h"

namespace game::widgets {

/// What buying the item grants, for display: the drop of its "buy" action where it has one, multiplied by its client
/// parameter "multiplier" or else by the farm's shop factor; otherwise its fixed rewards, without their extra counts.
player::Rewards rewardsOfItem(const player::BillingItem& item);

}  // namespace game::widgets
