#pragma once

#include <vector>

#include "platform/context/AppContext.h"

namespace game::board_view {

/// The free animators of one class, for all boards: a cascade starts hundreds. The last one returned is the next one
/// taken.
template <class Animator>
class AnimatorPool : public Object {
public:
    static Ref<Animator> take() {
        std::vector<Ref<Animator>>& free = context::AppContext::getOrAdd<AnimatorPool>()._free;
        if (free.empty()) {
            return make<Animator>();
        }
        Ref<Animator> animator = std::move(free.back());
        free.pop_back();
        return animator;
    }

    static void give(Animator& animator) {
        if (auto* const pool = context::AppContext::find<AnimatorPool>()) {  // null while the game ends
            pool->_free.push_back(refTo(&animator));
        }
    }

private:
    std::vector<Ref<Animator>> _free;
};

}  // namespace game::board_view
