#pragma once

namespace game {

/// Grows the heap once, asks for huge pages there, and lets large blocks come from it. To be called first in a program.
///
/// The start fills some 200 MB for the first time, and with pages of 4 KB a quarter of it went into page faults. Later,
/// a software driver allocates several MB in every frame; if they went back to the system each time, half of a large
/// frame would be page faults.
void useHugePagesForTheHeap();

}  // namespace game
