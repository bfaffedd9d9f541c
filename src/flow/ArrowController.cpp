/*
 * Creates the pointing arrow and tracks which places show one. Each method that changes the set of
 * places first notes whether any arrow was shown, and announceChange compares that with the state
 * afterwards. An event therefore goes out only when the set turns from empty to filled or back.
 */
#include "flow/ArrowController.h"

#include "assets/libraries/AssetManager.h"
#include "player/M3Repository.h"
#include "player/UIEvent.h"

namespace game::flow {

Ref<animation::SkeletalAnimationClip> ArrowController::createArrow() {
    constexpr const char* ARROW = "BigRedArrow";
    const Ref<assets::AssetsLibrary> library = assets::AssetManager::getByName("common");
    const Ref<animation::SkeletalAnimationClip> arrow = library ? library->createSkeletalAnimationClip(ARROW) : nullptr;
    if (arrow) {
        arrow->gotoAndPlay(ARROW);
    }
    return arrow;
}

Hold ArrowController::addShow(const Object* place) {
    const bool wasShowed = arrowShowed();
    // The pointer is only a key and is never followed. A second place raises no event.
    _showedPlaces.insert(place);
    announceChange(wasShowed);
    return Hold(this, [this, place] { removeShow(place); });
}

void ArrowController::removeShow(const Object* place) {
    const bool wasShowed = arrowShowed();
    _showedPlaces.erase(place);
    announceChange(wasShowed);
}

void ArrowController::removeAllArrows() {
    const bool wasShowed = arrowShowed();
    // A Hold that ends later finds its place gone; if the set is still empty then, it raises no
    // event.
    _showedPlaces.clear();
    announceChange(wasShowed);
}

void ArrowController::announceChange(bool wasShowed) const {
    using player::UIEvent;
    const auto* const repository = context::AppContext::find<player::M3Repository>();  // null while the game ends
    if (repository && arrowShowed() != wasShowed) {
        repository->eventDispatcher().dispatchEvent(UIEvent(wasShowed ? UIEvent::ARROW_HIDED : UIEvent::ARROW_SHOWED));
    }
}

}  // namespace game::flow
