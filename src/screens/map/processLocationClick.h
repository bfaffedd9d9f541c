#pragma once

#include "screens/map/location/Location.h"

namespace game::screens {

/// Does what a tap on this object of the location asks for. The object's name tells what it is: a level's marker, an
/// event's chest, the gate to the bonus location, a story's spot, the mailbox or a chest. Any other name does nothing.
void processLocationClick(const Location& view, display::DisplayObject& target);

}  // namespace game::screens
