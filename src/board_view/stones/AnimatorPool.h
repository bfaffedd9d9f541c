#pragma once

#include <vector>

#include "platform/base/Object.h"

namespace game::board_view {

/// The free animators of one class, for all boards: a cascade starts hundreds. The last one returned is the next one
/// taken.
template <class Animator>
class AnimatorPool {
public:
    static Ref<Animator> take() {
        if (_pool.empty()) {
            return make<Animator>();
        }
        Ref<Animator> animator = std::move(_pool.back());
        _pool.pop_back();
        return animator;
    }

    static void give(Animator& animator) { _pool.push_back(refTo(&animator)); }

private:
    static inline std::vector<Ref<Animator>> _pool;
};

}  // namespace game::board_view
