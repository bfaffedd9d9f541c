/*
 * Plays the named animations of a scaffold piece, at once or after a delay, and passes taps
 * through the controller to the building. playAnimation() handles the waiting and playAnim() the
 * clip; after dispose() the controller is gone and taps do nothing.
 */
#include "farm/field/scaffolds/DiderScaffoldExtraBuilding.h"

#include "farm/field/views/AnimationClipObjectView.h"
#include "platform/tween/Delayed.h"

namespace game::farm {

namespace {

class ScaffoldPieceView : public AnimationClipObjectView {
public:
    using AnimationClipObjectView::AnimationClipObjectView;

private:
    std::string getInitAnimName() const override { return "idle"; }
};

}  // namespace

void DiderScaffoldExtraBuilding::dispose() {
    _controller = nullptr;
    BuildingBase::dispose();
}

Ref<BaseObjectView> DiderScaffoldExtraBuilding::createView() {
    return make<ScaffoldPieceView>(*this);
}

void DiderScaffoldExtraBuilding::onClicked() {
    if (const Ref<BuildingBase> building = _controller ? _controller->target() : nullptr) {
        building->onClicked();
    }
}

void DiderScaffoldExtraBuilding::playAnimation(const char* animation, const char* afterwards, double delay) {
    // Needed for immediate calls too: a "create" that still waits would otherwise play over a
    // later "finish" or "destroy".
    tween::Delayed::killCallsTo(this, &DiderScaffoldExtraBuilding::playAnim);
    if (delay > 0) {
        tween::Delayed::call(delay, this, &DiderScaffoldExtraBuilding::playAnim, animation, afterwards);
    } else {
        playAnim(animation, afterwards);
    }
}

void DiderScaffoldExtraBuilding::playAnim(const char* animation, const char* afterwards) {
    const auto* const picture = static_cast<const ScaffoldPieceView*>(view());
    // Without a view or a clip the request is dropped, not kept for later.
    if (!picture || !picture->clip()) {
        return;
    }
    picture->clip()->gotoAndPlay(animation, animation::PlaySettings::OWN_PLAY_TIMES,
                                 Delegate<void()>::closure(this, [this, afterwards] {
                                     // Only the pointer is captured, so the name must outlive the
                                     // animation, as a literal does. The follow-up passes null,
                                     // which ends the chain.
                                     if (afterwards) {
                                         playAnim(afterwards, nullptr);
                                     }
                                 }));
}

}  // namespace game::farm
