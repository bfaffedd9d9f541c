#pragma once

#include "platform/events/Event.h"

namespace game::farm {

/// What a factory on the field announces on the FarmUser. The goals of tasks name these types as their "event".
class FactoryEvent : public events::Event {
public:
    static constexpr const char* CONTRACT_STARTED = "farmContractStarted";
    static constexpr const char* CONTRACT_BOOSTED = "farmContractBoosted";
    static constexpr const char* CONTRACT_TIME_END = "farmContractTimeEnd";
    static constexpr const char* CONTRACT_FINISHED = "farmContractFinished";
    static constexpr const char* BUY_SLOT = "farmBuySlot";
    /// A contract was collected. The data is its product: {"item": name, "q": quantity}.
    static constexpr const char* RESOURCE_PRODUCED = "resourceProduced";

    static FactoryEvent resourceProduced(std::string_view item, int quantity) {
        return FactoryEvent(RESOURCE_PRODUCED, Value::map({{"item", item}, {"q", quantity}}));
    }

    explicit FactoryEvent(std::string type, const Value& data = {}) : Event(std::move(type), false, false, data) {}
};

}  // namespace game::farm
