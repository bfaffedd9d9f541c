/*
 * Builds each event; the protected template constructor delegates here too.
 */
#include "display/tree/Event.h"

namespace game::display {

Event::Event(EventType type, bool bubbles, const Value& data) : _type(type), _bubbles(bubbles), _data(data) {}

}  // namespace game::display
