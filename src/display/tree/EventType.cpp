#include "display/tree/EventType.h"

#include <unordered_set>

namespace game::display {

EventType::EventType(std::string_view text) {
    // Never ends, because types are compared as long as anything runs.
    static auto& texts = *new std::unordered_set<std::string>;
    _text = &*texts.emplace(text).first;
}

}  // namespace game::display
