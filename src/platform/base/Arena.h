// Memory for many small objects that are destroyed together.
#pragma once

#include <cstddef>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

namespace game {

/// Objects keep their address and live as long as the arena, or until it is rewound to a mark set before them: a trial
/// makes what it needs and rewinds. Objects are destroyed in reverse order of creation. The memory is kept for reuse.
class Arena {
public:
    struct Mark {
        size_t block = 0;
        size_t used = 0;
        size_t endings = 0;
    };

    Arena() = default;
    Arena(const Arena&) = delete;
    Arena& operator=(const Arena&) = delete;
    ~Arena();

    template <class T, class... Args>
    T* create(Args&&... args) {
        T* object = new (allocate(sizeof(T), alignof(T))) T(std::forward<Args>(args)...);
        if constexpr (!std::is_trivially_destructible_v<T>) {
            _endings.push_back({object, [](void* ended) { static_cast<T*>(ended)->~T(); }});
        }
        return object;
    }

    Mark mark() const { return {_block, _used, _endings.size()}; }
    void rewind(Mark mark);

private:
    struct Block {
        std::unique_ptr<std::byte[]> memory;
        size_t size;
    };

    /// A pending destructor call.
    struct Ending {
        void* object;
        void (*destroy)(void*);
    };

    void* allocate(size_t size, size_t alignment);
    void addBlock(size_t size);

    std::vector<Block> _blocks;
    size_t _block = 0;  // index of the block being filled
    size_t _used = 0;   // bytes used in that block
    std::vector<Ending> _endings;
};

}  // namespace game
