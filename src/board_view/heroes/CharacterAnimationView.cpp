/*
 * Builds a character's clip from a skeleton of the shared library and adapts its playback to what
 * the state machine asks for.
 */
#include "board_view/heroes/CharacterAnimationView.h"

#include "assets/libraries/AssetManager.h"
#include "assets/libraries/AssetsLibrary.h"

namespace game::board_view {

Ref<CharacterAnimationView> CharacterAnimationView::create(std::string_view skeleton) {
    const Ref<assets::AssetsLibrary> common = assets::AssetManager::getByName("common");
    const auto view = make<CharacterAnimationView>();
    return common && view->initialize(common->getFactory(), skeleton) ? view : nullptr;
}

void CharacterAnimationView::playStateAnimation(const std::string& name, bool repeat, Delegate<void()> onComplete) {
    // A play count of 0 repeats without end, so the callback is dropped in that case.
    gotoAndPlay(name, repeat ? 0 : 1, repeat ? Delegate<void()>() : std::move(onComplete));
}

Ref<display::DisplayObjectContainer> CharacterAnimationView::getStoneContainer() const {
    const Ref<DisplayObjectContainer> ofHeroine = getBoneSlot("stone_container");
    // Skeletons without a slot of the first name use "container".
    return ofHeroine ? ofHeroine : getBoneSlot("container");
}

}  // namespace game::board_view
