#include "platform/base/Arena.h"

// Without AddressSanitizer its macros do nothing; with it, access to an object that a rewind has freed is reported.
#include <sanitizer/asan_interface.h>

#include <algorithm>

namespace game {

Arena::~Arena() {
    rewind({});
}

void Arena::rewind(Mark mark) {
    while (_endings.size() > mark.endings) {
        const Ending ending = _endings.back();
        _endings.pop_back();
        ending.destroy(ending.object);
    }
    for (size_t block = mark.block; block < _blocks.size() && block <= _block; ++block) {
        const size_t kept = block == mark.block ? mark.used : 0;
        ASAN_POISON_MEMORY_REGION(_blocks[block].memory.get() + kept, _blocks[block].size - kept);
    }
    _block = mark.block;
    _used = mark.used;
}

void* Arena::allocate(size_t size, size_t alignment) {
    for (;; ++_block, _used = 0) {
        if (_block == _blocks.size()) {
            addBlock(size + alignment);
        }
        const Block& block = _blocks[_block];
        void* place = block.memory.get() + _used;
        size_t left = block.size - _used;
        if (std::align(alignment, size, place, left)) {
            _used = block.size - left + size;
            ASAN_UNPOISON_MEMORY_REGION(place, size);
            return place;
        }
    }
}

void Arena::addBlock(size_t size) {
    // The size of a block, into which a usual level fits. After a block of this size is freed, the C library keeps the
    // memory for the next level; it returns smaller ones to the system and has to fetch them anew, page by page.
    constexpr size_t usual = 256 * 1024;
    size = std::max(size, usual);
    _blocks.push_back({std::make_unique_for_overwrite<std::byte[]>(size), size});
    ASAN_POISON_MEMORY_REGION(_blocks.back().memory.get(), size);
}

}  // namespace game
