#pragma once

#include <set>

#include "animation/SkeletalAnimationClip.h"
#include "platform/base/Hold.h"
#include "platform/context/AppContext.h"

namespace game::flow {

/// Knows the places on the screen that show a big pointing arrow, so that other effects which ask for attention can
/// hold back meanwhile. It dispatches UIEvent::ARROW_SHOWED on the shared dispatcher when the first arrow appears, and
/// UIEvent::ARROW_HIDED when the last one goes.
class ArrowController : public Object {
public:
    static ArrowController& instance() { return context::AppContext::getOrAdd<ArrowController>(); }

    /// A playing arrow that points down at its origin, for the caller to add and place; null before the library
    /// "common" is loaded.
    static Ref<animation::SkeletalAnimationClip> createArrow();

    /// The place counts as showing an arrow until the Hold ends.
    Hold addShow(const Object* place);
    void removeAllArrows();
    bool arrowShowed() const { return !_showedPlaces.empty(); }

private:
    void removeShow(const Object* place);
    void announceChange(bool wasShowed) const;

    std::set<const Object*> _showedPlaces;
};

}  // namespace game::flow
