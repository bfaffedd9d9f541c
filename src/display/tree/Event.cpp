#include "display/tree/Event.h"

namespace game::display {

Event::Event(EventType type, bool bubbles, Value data) : _type(type), _bubbles(bubbles), _data(std::move(data)) {}

}  // namespace game::display
