#pragma once

#include <optional>
#include <string>

#include "platform/events/Event.h"

namespace game::match3 {

/// The moves that a shop item grants, for the item whose purchase has led to a use. Both are unset without an item.
struct BoughtMoves {
    /// The count of the item's "bonusMoves" reward.
    std::optional<int> bonusMoves = {};
    bool grantsAskedMoves = false;
};

/// A request to the BoosterController, on the level's dispatcher.
class BoosterEvent : public events::Event {
public:
    static constexpr events::EventOf<BoosterEvent> BOOSTER = "booster";
    /// Uses the booster as a perk of the farm, which `effect` names.
    static constexpr events::EventOf<BoosterEvent> EFFECT = "effect";
    /// Releases the booster in use.
    static constexpr events::EventOf<BoosterEvent> EFFECT_CANCEL = "effectCancel";

    explicit BoosterEvent(events::EventOf<BoosterEvent> type, std::string name = {}, BoughtMoves item = {},
                          std::string effectName = {})
        : Event(type), boosterName(std::move(name)), associatedBillingItem(item), effect(std::move(effectName)) {}

    const std::string boosterName;
    const BoughtMoves associatedBillingItem;
    const std::string effect;
};

}  // namespace game::match3
